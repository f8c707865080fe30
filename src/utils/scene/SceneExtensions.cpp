/*
 * Searches by recursion, one branch at a time: a match at A/C/X is found before one at B/X,
 * although it lies deeper.
 */
#include "utils/scene/SceneExtensions.h"

#include "engine/objects/SceneObject.h"

using engine::SceneObject;

SceneObject* ExtensionMethods::FindInChildren(const SceneObject& parent, std::string_view nodeName)
{
    if (SceneObject* child = parent.FindChild(nodeName))
        return child;
    for (const SceneObject* child : parent.Children())
        if (SceneObject* found = FindInChildren(*child, nodeName))
            return found;
    return nullptr;
}
