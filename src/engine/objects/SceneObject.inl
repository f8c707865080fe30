#pragma once

#include "engine/objects/Component.h"

namespace engine
{

template <typename T>
T* ComponentAs(Component* component)
{
    if constexpr (std::derived_from<T, Component>)
        return component->GetType().IsOrDerivesFrom(T::StaticType()) ? static_cast<T*>(component) : nullptr;
    else
        return dynamic_cast<T*>(component);
}

template <typename T>
T* SceneObject::GetComponent() const
{
    for (Component* component : m_components)
        if (T* match = ComponentAs<T>(component))
            return match;
    return nullptr;
}

template <typename T>
void SceneObject::AppendComponents(std::vector<T*>& found) const
{
    for (Component* component : m_components)
        if (T* match = ComponentAs<T>(component))
            found.push_back(match);
}

template <typename T>
std::vector<T*> SceneObject::GetComponents() const
{
    std::vector<T*> found;
    AppendComponents(found);
    return found;
}

template <typename Visitor>
bool SceneObject::Visit(Inactive inactive, Visitor&& visitor) const
{
    if (!IsSeenBy(inactive))
        return true;
    if (!visitor(const_cast<SceneObject&>(*this)))
        return false;
    for (size_t i = 0; i < m_children.size(); ++i)
        if (!m_children[i]->Visit(inactive, visitor))
            return false;
    return true;
}

template <typename T>
T* SceneObject::GetComponentInChildren(Inactive inactive) const
{
    T* found = nullptr;
    Visit(inactive, [&](const SceneObject& object) { return !(found = object.GetComponent<T>()); });
    return found;
}

template <typename T>
std::vector<T*> SceneObject::GetComponentsInChildren(Inactive inactive) const
{
    std::vector<T*> found;
    Visit(inactive, [&](const SceneObject& object) {
        object.AppendComponents(found);
        return true;
    });
    return found;
}

template <typename T>
T* SceneObject::GetComponentInParents(Inactive inactive) const
{
    for (const SceneObject* object = this; object; object = object->m_parent)
        if (object->IsSeenBy(inactive))
            if (T* found = object->GetComponent<T>())
                return found;
    return nullptr;
}

template <typename T>
std::vector<T*> SceneObject::GetComponentsInParents(Inactive inactive) const
{
    std::vector<T*> found;
    for (const SceneObject* object = this; object; object = object->m_parent)
        if (object->IsSeenBy(inactive))
            object->AppendComponents(found);
    return found;
}

} // namespace engine
