/*
 * Makes copies of templates and hangs them under a parent. The overload that takes a name loads
 * the template and hands on to the one that takes an object, which copies it and leaves the
 * placement to SetObjectToParent. That last step also works alone, on an object that exists
 * already.
 */
#include "game/PrefabInstantiationHelpers.h"

#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/objects/Transform.h"

using engine::SceneObject;
using engine::Vector3;

SceneObject* PrefabInstantiationHelpers::CreatePrefab(std::string_view prefabName, SceneObject* parent,
                                                      const Reset& reset)
{
    const auto* prefab = engine::Resources::Load<SceneObject>(prefabName);
    return prefab ? CreatePrefab(*prefab, parent, reset) : nullptr;
}

SceneObject* PrefabInstantiationHelpers::CreatePrefab(const SceneObject& prefabTemplate, SceneObject* parent,
                                                      const Reset& reset)
{
    SceneObject* object = engine::Instantiate(prefabTemplate);
    SetObjectToParent(*object, parent, reset);
    return object;
}

void PrefabInstantiationHelpers::SetObjectToParent(SceneObject& childObject, SceneObject* parent, const Reset& reset)
{
    engine::Transform& transform = childObject.Transform();
    // Read before SetParent, which may rewrite the local scale to keep the object's size in the
    // world. With multiplyScale, a child of scale 2 under a parent of scale 3 gets its local 2
    // back and ends at 6 in the world; with removeScale alone it gets 1 and ends at 3.
    const Vector3 scale = reset.multiplyScale ? transform.LocalScale() : Vector3::One();
    if (parent)
        childObject.SetParent(parent);
    // The resets come after the change of parent, so they count from the new parent; with no
    // parent given, from whatever the object already hangs under.
    if (reset.removePos)
        transform.SetLocalPosition(Vector3::Zero());
    if (reset.removeScale || reset.multiplyScale)
        transform.SetLocalScale(scale);
    if (reset.removeRotation)
        transform.SetLocalRotation(engine::Quaternion::Identity());
}
