/*
 * Takes a test from the menus into a run with two chosen weapons and gives it control of the
 * player's input. StartRun opens the menus and hands over to JoinRun, which enters the level and
 * fills m_hands. The other helpers read the live GameContext, so they are of use only after that.
 */
#pragma once

#include "engine/animation/Animator.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedRun.h"
#include "weapons/WeaponBehaviour.h"

#include <gmock/gmock.h>

#include <cmath>
#include <string>
#include <string_view>

/// A run along the first level with the shipped weapons. The player cannot be hurt, and the test is their hands.
class ArmedRunTest : public StartedRunTest
{
protected:
    using StartedRunTest::StartedRunTest;

    static constexpr std::string_view Pistol = "Pistol01";
    static constexpr std::string_view Rifle = "AssaultRifle01";
    static constexpr std::string_view Shotgun = "Shotgun01";

    void StartRun(std::string_view primary = Pistol, std::string_view secondary = Rifle)
    {
        StartMenus();
        JoinRun(primary, secondary);
    }
    /// From the menus.
    void JoinRun(std::string_view primary, std::string_view secondary)
    {
        // The slots are written inside the callback that EnterRun takes: slot 0 is the primary
        // weapon, slot 1 the secondary.
        EnterRun("Country", [&] {
            Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string(primary));
            Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string(secondary));
        });
        Game().PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        m_hands = engine::SceneObject::Create("Hands")->AddComponent<PlayerInput>();
        m_hands->SetEnabled(false); // the test moves them
        Attack().SetPlayerInput(m_hands.get());
    }
    // Turns seconds into steps of 0.02, so 1.5 gives 75. Rounding keeps a quotient just under a
    // whole number from losing a step.
    void Wait(float seconds) { Step(static_cast<int>(std::lround(seconds / 0.02f))); }

    static GameContext& Game() { return *GameContext::Instance(); }
    static PlayerAttack& Attack() { return *Game().PlayerAttack; }
    static std::string InHand()
    {
        const WeaponBehaviour* weapon = Attack().EquippedWeapon();
        return weapon ? weapon->Definition().Name() : "nothing";
    }

    // Null until JoinRun has run.
    engine::Ref<PlayerInput> m_hands;
};
