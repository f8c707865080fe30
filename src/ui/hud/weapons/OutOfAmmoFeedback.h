/*
 * Pairs a handler for firing without ammunition with two weapon animators, a reference to the
 * player's attack component and a cooldown.
 */
#pragma once

#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"

namespace engine
{
class Animator;
}
class PlayerAttack;
class WeaponBehaviour;

/// Flashes the weapon that the player tries to fire without ammunition.
class OutOfAmmoFeedback : public engine::Component
{
    ENGINE_TYPE(OutOfAmmoFeedback, engine::Component)

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    static constexpr float CooldownTimerLength = 0.25f; // seconds

    void OnNoAmmoTryFire(WeaponBehaviour* weapon);

    engine::Ref<engine::Animator> m_primaryWeaponAnimator;
    engine::Ref<engine::Animator> m_secondaryWeaponAnimator;
    engine::Ref<PlayerAttack> m_playerAttack;
    // Starts at the value for no running timer, so a new component has no cooldown pending.
    float m_cooldown = Utils::NoTimerRunning;
};
