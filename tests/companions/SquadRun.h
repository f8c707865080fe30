/*
 * Starts a run with a chosen squad on an otherwise empty road and gives tests short ways to reach
 * the game's parts, call zombies, stand props and play input. Run() must come first, since the
 * accessors follow pointers of the running level without checking them. Time passes in frames
 * through Step(); Wait() and Press() are built on it. At the end of each test the collected errors
 * must be empty, so a test can fail without any expectation of its own.
 */
#pragma once

#include "companions/CompanionQueries.h"
#include "companions/Squad.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "engine/assets/Assets.h"
#include "engine/input/InputScript.h"
#include "engine/physics/BoxCollider.h"
#include "game/world/Layers.h"
#include "player/running/PlayerCollisionHandler.h"
#include "support/StartedRun.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

#include <initializer_list>

/// On the Band's road, with the squad and the abilities that the test wants. Nobody comes but whom it calls.
class SquadRunTest : public StartedRunTest
{
protected:
    static constexpr float Frame = 0.02f; // seconds

    SquadRunTest() { StartMenus(); }
    void TearDown() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    static GameContext& Game() { return *GameContext::Instance(); }
    static ::Squad& Squad() { return *World()->m_levelSquad; }
    static SquadAbility& Ability(size_t index = 0) { return *Squad().Abilities.at(index); }
    static engine::Vector3 Player() { return Game().PlayerMovement->Transform().Position(); }

    // Returns the loaded definition itself, not a copy; Run() writes the squad straight into it.
    static LevelDefinitionHeader& Header(const std::string& level)
    {
        return *engine::Assets::Load<LevelDefinitionHeader>("definitions",
                                                            "LevelDefinitions/Headers/" + level + "Header");
    }
    static SquadAbilityData& AbilityData(const std::string& name)
    {
        return *engine::Assets::Load<SquadAbilityData>("definitions", "Abilities/" + name);
    }

    void Run(std::initializer_list<const char*> abilities,
             std::initializer_list<const char*> members = {"Mason", "Shaw", "Cutter"},
             const std::string& level = "Bandstand", const char* companion = nullptr)
    {
        EnterRun(level, [&] {
            // An index of -1 stands for no companion of the player's own.
            const int own = companion ? Utils::GetCompanionDefinitionByName(companion)->m_companionIndex : -1;
            Profile().SetValue(ProfileKeys::RunCompanion, own);
            LevelSquadData& squad = Header(level).m_levelSquadData;
            // Emptied first, because a former Run() in the same level may have left its squad in
            // this header.
            squad = {};
            squad.SaveMode = LevelSquadData::SquadSaveMode::AbilityBased;
            for (const char* ability : abilities)
                squad.m_abilities.emplace_back(&AbilityData(ability));
            for (const char* member : members)
                squad.m_companions.push_back({.m_companionDefinition = engine::Assets::Load<CompanionDefinition>(
                                                  "definitions", std::string("Squads/") + member)});
        });
        // These parts belong to the player of the run, so they can be set only after EnterRun().
        // They keep collisions from ending the run or slowing it; tests about dying switch the
        // first off again.
        auto& contacts = *Game().PlayerMovement->GetComponent<PlayerCollisionHandler>();
        contacts.SetDebugInvincible(true);
        contacts.SetDebugPreventStumbles(true);
        Game().PlayerMovement->SetDisableFlatWallDeath(true);
        KeepRoadEmpty();
    }
    /// Nobody but the player's own companion, with what it can do by itself.
    void RunWith(const char* companion) { Run({}, {}, "Bandstand", companion); }
    // Clears the spawn lists for what is still to come and then the road of whoever is there
    // already. Either alone would leave some zombies.
    static void KeepRoadEmpty()
    {
        for (const auto& placement : Game().ZombieManager->ZombieSpawn()->m_ZombieSpawnSections)
            placement.m_zombieSpawnSection->m_zombieDefinitions.clear();
        ClearTheRoad();
    }
    // Ahead and aside are metres from where the player is now, with right as positive. With the
    // default speed of 0 the zombie does not come by itself. The overrides of 0 leave nothing to
    // chance, so each call gives one that stands upright.
    static ZombieBehaviour& Call(float ahead, float aside = 0.0f, float speed = 0.0f)
    {
        ZombieSpawnData wanted;
        wanted.NewZombiePos = Player() + engine::Vector3(aside, 0.0f, ahead);
        wanted.NewZombieSpeed = speed;
        wanted.ZombieProx = ZombieProxy::Easy;
        wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = wanted.AlertOverride = 0.0f;
        return *Game().ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
    }

    /// As solid as a house.
    static engine::BoxCollider& StandProp(const engine::Vector3& place, const engine::Vector3& size)
    {
        engine::SceneObject* prop = engine::SceneObject::Create("Prop");
        prop->SetLayer(Constants::LayerProp);
        prop->Transform().SetPosition(place);
        auto* box = prop->AddComponent<engine::BoxCollider>();
        // The box is centred on the place. For one that is 4 m high to stand on the ground, its y
        // has to be 2.
        box->SetBox({}, size);
        return *box;
    }

    // Whole frames: 1 second is 50, and a rest shorter than a frame is dropped.
    void Wait(float seconds) { Step(static_cast<int>(seconds / Frame)); }
    // Plays 0.3 s of the script, about 15 frames. Anything timed later in it is never reached.
    void Press(const char* script)
    {
        engine::InputScript input(script);
        for (float now = 0.0f; now < 0.3f; now += Frame)
        {
            input.Play(now);
            Step();
        }
    }
    void WaitUntilReady(SquadAbility& ability)
    {
        // ASSERT_TRUE works only in functions that return nothing, and it leaves just this one,
        // not the test that called it.
        ASSERT_TRUE(StepUntil([&] { return ability.IsReady(); }));
    }
};
