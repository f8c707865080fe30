#pragma once

#include "engine/events/Binding.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

#include <string_view>
#include <vector>

namespace engine
{

/// Copies a template or a live object with all below it. The copy is named "<name>(Clone)", takes the present values of
/// described fields, and its components are created and enabled before the call returns.
SceneObject* Instantiate(const SceneObject& original);
SceneObject* Instantiate(const SceneObject& original, const Vector3& position, const Quaternion& rotation,
                         SceneObject* parent = nullptr);
/// Keeps the original's local placement below the new parent.
SceneObject* Instantiate(const SceneObject& original, SceneObject* parent);
/// The copy's component that corresponds to this one.
Component* InstantiateComponent(const Component& original, SceneObject* parent = nullptr);
template <typename T>
    requires std::derived_from<T, Component>
T* Instantiate(const T& original, SceneObject* parent = nullptr)
{
    return static_cast<T*>(InstantiateComponent(original, parent));
}

/// At the end of the frame; until then the object is listed and alive. Null and destroyed ones are ignored.
void Destroy(SceneObject* object);
void Destroy(Component* component);
void Destroy(SceneObject* object, float seconds); // scaled
void Destroy(Component* component, float seconds);
void DestroyNow(SceneObject* object);
void DestroyNow(Component* component);

/// The object (its root) stays when scenes are replaced.
void SurviveSceneLoads(SceneObject* object);

// Scene-wide searches: active objects of all loaded scenes, in scene order.
SceneObject* FindByTag(std::string_view tag);
std::vector<SceneObject*> FindAllByTag(std::string_view tag);
/// "Camera", or a path from a root: "/_PLAYER/Camera_Move" or "_PLAYER/Camera_Move".
SceneObject* FindByName(std::string_view path);
std::vector<Component*> FindComponents(const Type& type, Inactive inactive = Inactive::Skip);
Component* FindComponent(const Type& type, Inactive inactive = Inactive::Skip);
template <typename T>
T* FindComponent(Inactive inactive = Inactive::Skip)
{
    return static_cast<T*>(FindComponent(T::StaticType(), inactive));
}
template <typename T>
std::vector<T*> FindComponents(Inactive inactive = Inactive::Skip)
{
    std::vector<T*> found;
    for (Component* component : FindComponents(T::StaticType(), inactive))
        found.push_back(static_cast<T*>(component));
    return found;
}

/// Calls a named method on every component of an active object that has it, disabled ones included, and tells whether
/// there was one. No receiver is fine.
bool Send(SceneObject& object, std::string_view method, const Argument& argument = {});

} // namespace engine
