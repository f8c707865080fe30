// Clips find what they move by its name, and take the first that bears it.

#include "app/GameTypes.h"
#include "engine/Engine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/Assets.h"
#include "support/Folders.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>

using engine::AssetBundle;
using engine::SceneObject;

namespace
{

// Takes the names from the source folder of the bundle, not from the bundle itself. Two extensions
// are cut off, so "A.b.c" becomes "Scenes/A". A bundle without such a folder gives an empty list.
std::vector<std::string> NamesOfScenes(const AssetBundle& bundle)
{
    std::vector<std::string> names;
    const std::filesystem::path folder = SourceRoot() / "assets" / bundle.Name() / "Scenes";
    if (std::filesystem::exists(folder))
        for (const auto& file : std::filesystem::directory_iterator(folder))
            names.push_back("Scenes/" + file.path().stem().stem().string());
    return names;
}

/// Whoever means one further down gives its path.
void ExpectNearestIsFound(const SceneObject& animated, const std::string& name)
{
    // Paths are kept in the order of the visit, inactive objects included, so the front one is the
    // object that is found first.
    std::vector<std::string> paths;
    animated.Visit(engine::Inactive::Include, [&](const SceneObject& object) {
        if (object.Name() == name)
            paths.push_back(object.Path());
        return true;
    });
    // Depth is the number of slashes in a path. The front is read only when there are paths to
    // count, so an empty list does no harm.
    const auto isNoDeeperThanFirst = [&](const std::string& path) {
        return std::ranges::count(path, '/') <= std::ranges::count(paths.front(), '/');
    };
    // The first counts itself, hence 1. With "A/X" before "A/B/X" only the first counts and all is
    // well; with "A/B/X" before "A/X" both do, and the clip would move the deeper one.
    EXPECT_LE(std::ranges::count_if(paths, isNoDeeperThanFirst), 1)
        << "a clip of " << animated.Path() << " moves the first of these: " << testing::PrintToString(paths);
}

void CheckClips(const SceneObject& root)
{
    for (const auto* animator : root.GetComponentsInChildren<engine::Animator>(engine::Inactive::Include))
    {
        // The set joins the names from all clips of this animator, so that each is checked only
        // once.
        std::set<std::string> names;
        for (const engine::AnimationClip* clip : animator->Clips())
        {
            for (const auto& track : clip->Data().nodes)
                names.insert(track.node);
            for (const auto& track : clip->Data().values)
                names.insert(track.node);
        }
        // A name with a slash is a path and already says which object is meant, so only plain
        // names can be mistaken.
        for (const std::string& name : names)
            if (!name.empty() && name.find('/') == std::string::npos)
                ExpectNearestIsFound(*animator->GetObject(), name);
    }
}

TEST(ClipTargets, AreNotMistakenForOthersOfTheirName)
{
    // Comes before any content is loaded, as the objects in it are made of these types.
    RegisterGameTypes();
    engine::EngineSettings settings;
    settings.contentFolder = (BuildRoot() / "content").string();
    const engine::Engine engine(settings);
    // Needs the content to have been built. All bundles are loaded before the first object is
    // checked, and a missing one ends the test.
    for (const char* bundle : {"audio", "definitions", "weapons", "companions", "level_audio", "level_environment",
                               "level_props", "level_zombies", "level_definitions", "level_weapons", "level_companions",
                               "level_cutscenes", "ui", "menu_ui", "menu_weapons", "menu_companions"})
        ASSERT_NE(AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles" / bundle), nullptr);
    for (const SceneObject* object : engine::Resources::LoadAll<SceneObject>(""))
        CheckClips(*object);
    for (AssetBundle* bundle : AssetBundle::All())
    {
        for (const SceneObject* object : bundle->LoadAll<SceneObject>())
            CheckClips(*object);
        // Scenes are not among the objects that LoadAll gives, so they are loaded by name.
        for (const std::string& scene : NamesOfScenes(*bundle))
            for (const SceneObject* object : bundle->LoadScene(scene))
                CheckClips(*object);
    }
}

} // namespace
