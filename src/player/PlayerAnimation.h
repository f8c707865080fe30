#pragma once

#include "base/StandIn.h"
#include "engine/animation/Animator.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "player/PlayerDeath.h"

#include <string>

class ZombieBehaviour;

/// Moves the player's arms. What they hold stays still yet.
STAND_IN class PlayerAnimation : public engine::Component
{
    ENGINE_TYPE(PlayerAnimation, engine::Component)

public:
    static constexpr engine::NameHash TRIGGER_JUMP_DOWN = "JumpDown";
    static constexpr engine::NameHash TRIGGER_JUMP_DOWN_LAND = "JumpDownLand";
    static constexpr engine::NameHash TRIGGER_HOP_DOWN = "HopDown";
    static constexpr engine::NameHash PARAM_WEAPON_BOB_SPEED = "WeaponBobSpeed";

    /// Whether it is a step, or a landing.
    engine::Event<bool> OnFootstep;

    /// Starts a movement wherever it is known. Locked arms finish what they do, unless told otherwise; speed −1 leaves
    /// theirs.
    void SetTriggers(engine::NameHash trigger, bool ignoreLock = false, float speed = 1.0f, bool lockForReload = false);
    void SetParameter(engine::NameHash parameter, float value);
    void SetEnabled(bool enabled);

    /// Called by the arms as they move: "FootStep" and "FootLand".
    void TriggerAudio(std::string triggerID);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void OnPlayerStumble(float side, ZombieBehaviour* zombie, int force);
    void OnPlayerJump();
    void OnPlayerDeath(PlayerDeath::PlayerDeathType type, ZombieBehaviour* zombie);

    engine::Ref<engine::Animator> m_playerAnimator;
};
