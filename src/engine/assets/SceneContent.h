#pragma once

#include <string_view>
#include <vector>

namespace engine
{

class SceneObject;

/// Whether a loaded bundle has a scene of that name or path.
bool SceneExists(std::string_view nameOrPath);
/// The templates of its root objects, in order. They stay until the bundle is unloaded.
std::vector<const SceneObject*> LoadSceneRoots(std::string_view nameOrPath);

} // namespace engine
