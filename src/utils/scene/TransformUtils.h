#pragma once

#include <string>

namespace engine
{
class SceneObject;
}

/// For the tree of scene objects; see also SceneObject::Path and SceneObject::SetLayerOfAll.
class TransformUtils
{
public:
    /// "Arm/Hand": from below the root down to the target. The whole path when the root is not above it.
    static std::string GetFullPathToRoot(const engine::SceneObject& target, const engine::SceneObject* root);
    /// Immediately, or at the end of the frame.
    static void DestroyChildren(engine::SceneObject& object, bool immediate);
};
