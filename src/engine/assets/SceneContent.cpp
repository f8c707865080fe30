/*
 * Looks for scenes in the loaded bundles, one after the other; the first that has the scene
 * provides it.
 */
#include "engine/assets/SceneContent.h"

#include "engine/assets/AssetBundle.h"

namespace engine
{

namespace
{

AssetBundle* FindBundleOfScene(std::string_view nameOrPath)
{
    for (AssetBundle* bundle : AssetBundle::All())
        if (bundle->HasScene(nameOrPath))
            return bundle;
    return nullptr;
}

} // namespace

bool SceneExists(std::string_view nameOrPath)
{
    return FindBundleOfScene(nameOrPath) != nullptr;
}

std::vector<const SceneObject*> LoadSceneRoots(std::string_view nameOrPath)
{
    AssetBundle* bundle = FindBundleOfScene(nameOrPath);
    // An unknown scene gives an empty list, not an error; SceneExists tells it from a scene
    // without roots.
    return bundle ? bundle->LoadScene(nameOrPath) : std::vector<const SceneObject*>();
}

} // namespace engine
