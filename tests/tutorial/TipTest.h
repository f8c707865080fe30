/*
 * Holds the fixture and helpers for playing through the tutorial's tips in a game that runs step
 * by step. The constructor puts the wanted save into the profile, the test may change it further,
 * and Begin restarts the game with the result. Inside a run, KeepRoadEmpty and Call decide who
 * stands on the road, WaitForPanel steps until a tip shows, and ExpectEverythingGivenBack checks
 * that time, pitch and attacks are back. The helpers that go through GameContext::Instance() need
 * a started game.
 */
#pragma once

#include "engine/input/Key.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/HeldKeys.h"
#include "support/MenuTour.h"
#include "support/StartedGame.h"
#include "tutorial/NUFManager.h"
#include "tutorial/tips/NUFContextualStepBase.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

/// The lesson that is shown looks like a pause: after a minute, and a real one, nobody has come closer.
inline void ExpectTimeToRead(SteppedGame& game)
{
    const auto player = [] { return GameContext::Instance()->PlayerMovement->Transform().Position(); };
    const auto distanceToNearest = [player] {
        // An empty road measures as 100, and so does one whose nearest zombie is farther away.
        float nearest = 100.0f;
        for (const GameObjectPoolReference& zombie : GameContext::Instance()->ZombieManager->Zombies())
            nearest = std::min(nearest, (zombie.Instance()->Transform().Position() - player()).Length());
        return nearest;
    };
    const float place = player().z;
    const float distance = distanceToNearest();
    // Measured on the unscaled clock, because game time creeps while a lesson is shown and sixty
    // scaled seconds would take far longer.
    for (const float end = engine::Time::UnscaledGame() + 60.0f; engine::Time::UnscaledGame() < end;)
        game.Step();
    game.Hit({engine::Key::Escape, engine::Key::Escape});
    ASSERT_TRUE(game.StepUntil([] { return !GameContext::Instance()->HUD->IsTimeHeld(); }));
    game.Step(30);
    EXPECT_LT(GameContext::Instance()->HUD->Pace(), 1.0f) << "nobody has answered";
    EXPECT_NEAR(player().z, place, 0.1f);
    EXPECT_NEAR(distanceToNearest(), distance, 0.1f);
}

/// Of all sound effects.
inline float Pitch()
{
    return engine::Sound::Mixer().Value("sfxPitch").value_or(1.0f);
}

/// Goes on shooting as the first lesson teaches it.
inline void TapFire(SteppedGame& game, HeldKeys& keys, float seconds)
{
    // The step sits in the loop header, so a frame passes after every tap; with zero seconds
    // nothing is tapped.
    for (const float end = engine::Time::UnscaledGame() + seconds; engine::Time::UnscaledGame() < end; game.Step())
        keys.Tap(engine::Key::Space);
}

/// Somebody who is at a step of the tutorial, or past all of them, and has not seen its tips.
class TipTest : public StartedGameTest
{
protected:
    explicit TipTest(int stagesWon, bool online = false, NUFStep step = NUFStep::Complete)
        : StartedGameTest({.frame = 1.0f / 30, .online = online})
    {
        StartMenus();
        MenuTour::WinStages(stagesWon, 1);
        Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(step));
        Profile().SetValue(ProfileKeys::NUFVersion, NUFManager::NUFVersion);
    }
    ~TipTest() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    /// With what the test has changed in the profile.
    void Begin()
    {
        // The flush has to come before the restart, or the new start could miss what the test has
        // just written.
        Profile().Flush();
        HaveTutorial(true);
        Restart();
    }
    static bool IsDone(std::string_view tip)
    {
        for (const auto& candidate : GameContext::Instance()->NUFManager->ContextualNUFSteps())
            if (candidate->GetObject()->Name() == tip)
                return Profile().GetValue(candidate->GetProfileKey()).ToBoolean();
        // The failure is recorded here as well, so a misspelt name cannot pass for a tip that is
        // not done yet.
        ADD_FAILURE() << "there is no tip called " << tip;
        return false;
    }
    static NUFStep CurrentStep() { return GameContext::Instance()->NUFManager->CurrentNUFStep(); }
    // Thirty steps make a second at the frame length set in the constructor; fractions are cut, so
    // 0.05 gives one step.
    void Wait(float seconds) { Step(static_cast<int>(seconds * 30.0f)); }

    // In a run

    /// One of the display's, by its name.
    static const engine::SceneObject& Panel(std::string_view name)
    {
        for (const engine::SceneObject* panel : GameContext::Instance()->HUD->NUFNodes()->NUFNode()->Children())
            if (panel->Name() == name)
                return *panel;
        throw std::runtime_error("no panel is called " + std::string(name));
    }
    static PlayerAttack& Attack() { return *GameContext::Instance()->PlayerAttack; }
    static PlayerCollisionHandler& Contacts()
    {
        return *GameContext::Instance()->PlayerMovement->GetComponent<PlayerCollisionHandler>();
    }

    /// Nobody but whom the test calls.
    static void KeepRoadEmpty()
    {
        // The sections lose their definitions first, so they have nothing left to spawn from once
        // the road is cleared.
        for (const auto& placement : GameContext::Instance()->ZombieManager->ZombieSpawn()->m_ZombieSpawnSections)
            placement.m_zombieSpawnSection->m_zombieDefinitions.clear();
        ClearTheRoad();
    }
    /// Somebody who stands so many metres ahead.
    static ZombieBehaviour& Call(float ahead, ZombieProxy kind = ZombieProxy::Easy)
    {
        ZombieSpawnData wanted;
        // The x and y are the player's own and z alone differs: 15 ahead of a player at z 40 is z
        // 55.
        wanted.NewZombiePos =
            GameContext::Instance()->PlayerMovement->Transform().Position() + engine::Vector3(0.0f, 0.0f, ahead);
        wanted.NewZombieSpeed = 0.0f;
        wanted.ZombieProx = kind;
        wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = wanted.AlertOverride = 0.0f;
        return *GameContext::Instance()->ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
    }

    void WaitForPanel(std::string_view name)
    {
        const engine::SceneObject& panel = Panel(name);
        ASSERT_TRUE(StepUntil([&] { return panel.ActiveInHierarchy(); })) << name;
        EXPECT_LE(engine::Time::Scale(), 0.1f);
    }
    static void ExpectEverythingGivenBack()
    {
        // Compared exactly, so a scale or pitch that is still on its way back to 1 fails.
        EXPECT_EQ(engine::Time::Scale(), 1.0f);
        EXPECT_EQ(Pitch(), 1.0f);
        EXPECT_TRUE(Attack().AttackingEnabled());
        EXPECT_TRUE(Attack().SwappingEnabled());
    }
};
