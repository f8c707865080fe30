#include "engine/assets/SceneContent.h"

namespace engine
{

#define STAND_IN // until scenes load from bundles

bool SceneExists(std::string_view)
{
    return false;
}

std::vector<const SceneObject*> LoadSceneRoots(std::string_view)
{
    return {};
}

} // namespace engine
