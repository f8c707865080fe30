#pragma once

#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BulkAsset.h"
#include "engine/objects/Objects.h"
#include "engine/scenes/Scene.h"

#include <vector>

namespace fuzz
{

/// An engine that is never taken down, as the fuzzer may end at any moment.
inline engine::Engine& QuietEngine(const std::string& contentFolder = "/dev/null")
{
    engine::EngineSettings settings;
    settings.contentFolder = contentFolder;
    settings.dataFolder = "/dev/null";
    return *new engine::Engine(std::move(settings));
}

/// Closes standard error to all but the fuzzer: a million faults are logged.
inline void Silence(int* count, char*** arguments)
{
    static char option[] = "-close_fd_mask=2";
    static std::vector<char*> all(*arguments, *arguments + *count);
    all.insert(all.begin() + 1, option);
    all.push_back(nullptr);
    ++*count;
    *arguments = all.data();
}

/// Does with a bundle what the game does: loads everything in it, brings it to life for some frames, and lets it go.
inline void UseAll(engine::Engine& engine, engine::AssetBundle& bundle)
{
    for (engine::Object* object : bundle.LoadAll<engine::Object>())
        if (object->GetType() == engine::SceneObject::StaticType())
            engine::Instantiate(static_cast<engine::SceneObject&>(*object));
        else if (object->GetType().IsOrDerivesFrom(engine::BulkAsset::StaticType()))
            static_cast<engine::BulkAsset*>(object)->Need();
    if (bundle.HasScene("Thing"))
        engine::Scenes::Load("Thing", engine::LoadMode::Additive);
    for (int frame = 0; frame < 3; ++frame)
        engine.Step(0.05f);
    for (engine::Scene* scene : engine::Scenes::All())
        for (engine::SceneObject* root : scene->Roots())
            engine::Destroy(root);
    bundle.Unload(true);
    engine.Step(0.05f);
    while (engine::Scenes::All().size() > 1)
    {
        engine::Scenes::Unload(*engine::Scenes::All().front());
        engine.Step(0.05f);
    }
}

} // namespace fuzz
