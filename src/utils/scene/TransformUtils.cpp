/*
 * Builds paths by climbing from parent to parent, and clears the children of an object.
 */
#include "utils/scene/TransformUtils.h"

#include "engine/objects/Objects.h"

using engine::SceneObject;

std::string TransformUtils::GetFullPathToRoot(const SceneObject& target, const SceneObject* root)
{
    const SceneObject* parent = target.Parent();
    // The root's own name is left out; a null root gives the path from the very top.
    return parent && parent != root ? GetFullPathToRoot(*parent, root) + "/" + target.Name() : target.Name();
}

void TransformUtils::DestroyChildren(SceneObject& object, bool immediate)
{
    // Counting down keeps the remaining indices valid when a child vanishes at once.
    for (int index = object.ChildCount() - 1; index >= 0; --index)
        immediate ? DestroyNow(object.Child(index)) : Destroy(object.Child(index));
}
