/*
 * Builds just enough of a game for a player profile to run: registered content types, a
 * definitions bundle made in memory and a GameContext with its balancing manager. A test first
 * fills the catalogue through the Add and Set methods, then calls MakeProfile, which applies the
 * catalogue and creates the profile. Restart repeats that step on the same save. The fixture owns
 * the definitions; the catalogue is handed only pointers to them.
 */
#pragma once

#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "content/RegisterTypes.h"
#include "content/companions/CompanionDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/economy/GachaDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/storage/SaveFolder.h"
#include "engine/Probe.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Json.h"
#include "engine/data/ObjectJson.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// A game as far as its player's profile needs one: a save of its own, balance data and a story of three chapters.
/// Tests add weapons and companions before they make the profile.
class GameTest : public engine::test::EngineTest
{
protected:
    using Value = PlayerProfile::Value;

    GameTest()
    {
        // The types are registered before the bundle that names them is loaded.
        RegisterContentTypes();
        engine::BundleWriter definitions("definitions", {});
        definitions.Add("StoryChapters.asset", engine::ParseJson(Story(), "StoryChapters"));
        definitions.Add("ZombieNames.asset",
                        engine::ParseJson(R"({"type": "ZombieNames", "ZombieNameList": ["Walker"]})", "ZombieNames"));
        m_definitions = engine::AssetBundle::LoadFromMemory(definitions.Finish());

        engine::SceneObject* object = engine::SceneObject::Create("GameContext");
        object->SetTag("GameContext");
        m_game = object->AddComponent<GameContext>();
        m_game->BalancingManager = AddPart<GameBalancingManager>("BalancingManager");
    }
    ~GameTest() override
    {
        if (m_definitions)
            m_definitions->Unload(true);
    }

    template <typename Part>
    static Part* AddPart(const std::string& name)
    {
        return engine::SceneObject::Create(name)->AddComponent<Part>();
    }

    WeaponDefinition& AddWeapon(const std::string& name, std::string_view json)
    {
        m_catalogue.m_weaponDefinitions.push_back(Add<WeaponDefinition>(name, json));
        return *m_catalogue.m_weaponDefinitions.back();
    }
    void AddCompanion(const std::string& name, std::string_view json)
    {
        m_catalogue.m_companionDefinitions.push_back(Add<CompanionDefinition>(name, json));
    }
    void SetCrates(std::string_view json) { m_catalogue.m_gachaDefinitions = Add<GachaDefinitions>("Crates", json); }
    void SetDays(std::string_view json)
    {
        m_catalogue.m_dailyModeDefinitions = Add<DailyModeDefinitions>("Days", json);
    }

    // Definitions have to be added before this call, because the catalogue is applied here and the
    // profile is created right after it.
    PlayerProfile& MakeProfile()
    {
        m_game->BalancingManager->ApplyNewConfig(m_catalogue);
        return *AddPart<PlayerProfile>("PlayerProfile");
    }
    /// The next start of the game, with what the last one saved.
    PlayerProfile& Restart()
    {
        // The old profile is destroyed at once, then the storage is disposed of, and only then is
        // a new profile made. References from an earlier MakeProfile or Restart must not be used
        // after this.
        engine::DestroyNow(m_game->PlayerProfile->GetObject());
        Brenzo::Core::Storage::KeyValueStorage::Dispose();
        return MakeProfile();
    }

    // A key without a value is meant to read as "nothing", which a test can compare with.
    static Value Stored(std::string_view key)
    {
        return Brenzo::Core::Storage::KeyValueStorage::GetValue(key, "nothing");
    }

    // Declared first, so it is there before the constructor's body runs and outlasts the other
    // members of this class.
    Brenzo::Core::Storage::SaveFolder m_save;
    engine::Ref<GameContext> m_game;

private:
    /// Two chapters of ten stages and the last of eight.
    static std::string Story()
    {
        std::string chapters;
        for (const int stages : {10, 10, 8})
        {
            std::string names, nodes;
            // Numbers start again in each chapter: the first two stages give "Stage0", "Stage1"
            // and the indices 0, 1. The separator comes before all but the first.
            for (int stage = 0; stage < stages; ++stage)
            {
                names += (stage ? ", \"Stage" : "\"Stage") + std::to_string(stage) + '"';
                nodes += (stage ? ", " : "") + std::to_string(stage);
            }
            chapters += (chapters.empty() ? "" : ", ") + ("{\"m_stageNames\": [" + names) +
                        "], \"m_stageNodeIndices\": [" + nodes + "]}";
        }
        return R"({"type": "StoryChaptersDefinition", "m_chapters": [)" + chapters + "]}";
    }

    template <typename Definition>
    Definition* Add(const std::string& name, std::string_view json)
    {
        auto definition = std::make_unique<Definition>();
        engine::OverwriteFromJson(json, *definition);
        // OnCreate runs when the fields are already filled from the JSON, but before the name is
        // set.
        definition->OnCreate();
        definition->SetName(name);
        // Taken before the move, which leaves the unique_ptr empty.
        Definition* added = definition.get();
        m_made.push_back(std::move(definition));
        return added;
    }

    engine::Ref<engine::AssetBundle> m_definitions;
    // Growing this vector moves only the pointers, so the definitions stay where the catalogue
    // points. It is declared before the catalogue and therefore destroyed after it.
    std::vector<std::unique_ptr<engine::DataAsset>> m_made;
    GameBalanceCatalogue m_catalogue;
};
