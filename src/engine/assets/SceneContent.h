#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class SceneObject;

/// The full path of a scene in the loaded bundles and built-in resources, found by path or bare name: "Scenes/Boot" for
/// "Boot". Empty when there is none.
std::string FindScenePath(std::string_view nameOrPath);

/// New templates of a scene's root objects, in order; the caller owns them. None, and a log line, when it is missing.
std::vector<SceneObject*> LoadSceneRoots(std::string_view nameOrPath);

} // namespace engine
