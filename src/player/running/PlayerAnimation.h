#pragma once

#include "engine/animation/NameHash.h"
#include "engine/events/Event.h"
#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class AnimationClip;
class Animator;
} // namespace engine
class WeaponBehaviour;

/// Moves what players see of themselves: their arms, and the weapon in them. What happens to the player becomes
/// triggers and parameters of both; what one of them does not know passes it by.
///
/// A reload locks them: lesser movements are then left out.
class PlayerAnimation : public engine::Component
{
    ENGINE_TYPE(PlayerAnimation, engine::Component)

public:
    // Triggers
    static constexpr engine::NameHash TRIGGER_STUMBLE_LEFT = "StumbleLeft";
    static constexpr engine::NameHash TRIGGER_STUMBLE_RIGHT = "StumbleRight";
    static constexpr engine::NameHash TRIGGER_JUMP = "Jump";
    static constexpr engine::NameHash TRIGGER_DRAW = "Draw";
    static constexpr engine::NameHash TRIGGER_ATTACK = "Attack";
    static constexpr engine::NameHash TRIGGER_SINGLE_SHOT = "SingleShot";
    static constexpr engine::NameHash TRIGGER_HOLSTER = "Holster";
    static constexpr engine::NameHash TRIGGER_RELOAD = "Reload";
    static constexpr engine::NameHash TRIGGER_START_WEAPON = "StartWeapon";
    static constexpr engine::NameHash TRIGGER_THROW_GRENADE = "ThrowGrenade";
    static constexpr engine::NameHash TRIGGER_MOUNT_APC = "MountAPC";
    static constexpr engine::NameHash TRIGGER_USE_SHANK = "UseShank";
    static constexpr engine::NameHash TRIGGER_JUMP_DOWN = "JumpDown";
    static constexpr engine::NameHash TRIGGER_JUMP_DOWN_LAND = "JumpDownLand";
    static constexpr engine::NameHash TRIGGER_HOP_DOWN = "HopDown";
    static constexpr engine::NameHash TRIGGER_DELAYED_ATTACK = "DelayedAttack";
    static constexpr engine::NameHash TRIGGER_SPECIAL_ATTACK_01 = "SpecialAttack01";
    static constexpr engine::NameHash PARAM_SWITCH_AUTO = "SwitchAuto";
    static constexpr engine::NameHash PARAM_SWITCH_SINGLESHOT = "SwitchSingleshot";
    static constexpr engine::NameHash FAST_SWITCH = "FastSwitch";

    // Parameters
    static constexpr engine::NameHash TRIGGER_LOCKED = "Locked"; // bool
    static constexpr engine::NameHash PARAM_ATTACK_SPEED = "AttackSpeed";
    static constexpr engine::NameHash PARAM_ATTACK_SPEED_COMPLETE = "AttackSpeedComplete";
    static constexpr engine::NameHash PARAM_COCK_SPEED = "CockSpeed";
    static constexpr engine::NameHash PARAM_AMMO_COUNT = "AmmoCount";            // int
    static constexpr engine::NameHash PARAM_AMMO_TOTAL_COUNT = "AmmoTotalCount"; // int
    static constexpr engine::NameHash PARAM_FIRING = "Firing";                   // bool
    static constexpr engine::NameHash PARAM_SUMBLE_LEVEL = "StumbleLevel";       // int
    static constexpr engine::NameHash PARAM_RELOAD_SPEED = "ReloadSpeed";
    static constexpr engine::NameHash PARAM_RELOAD_COUNT = "ReloadCount"; // int
    static constexpr engine::NameHash PARAM_SPEED = "Speed";
    static constexpr engine::NameHash PARAM_GRENADE_LAUNCHER = "GrenadeLauncher"; // bool
    static constexpr engine::NameHash PARAM_AIMING = "Aiming";
    static constexpr engine::NameHash PARAM_SWITCH_SPEED = "SwitchSpeed";
    static constexpr engine::NameHash PARAM_DEATH_INDEX = "DeathIndex";            // int
    static constexpr engine::NameHash PARAM_LAST_CHANCE_INDEX = "LastChanceIndex"; // int
    static constexpr engine::NameHash PARAM_WEAPON_BOB_SPEED = "WeaponBobSpeed";
    static constexpr engine::NameHash PARAM_DRIVING = "Driving";
    static constexpr engine::NameHash PARAM_QUIVER_COUNT = "QuiverCount"; // int
    static constexpr engine::NameHash PARAM_EVENT_SHAKE_LEVEL = "EventShake";
    static constexpr engine::NameHash PARAM_SHAKE_LEVEL = "ShakeLevel";
    static constexpr engine::NameHash PARAM_SPECIAL_ATTACK_INDEX = "SpecialAttackIndex"; // int
    static constexpr engine::NameHash FIRE_MODE_SECONDARY = "FireModeSecondary";         // bool
    static constexpr engine::NameHash SEMI_ACTIVATED = "SemiActivated";                  // bool
    static constexpr engine::NameHash QUICK_RELOAD = "QuickReload";                      // bool
    static constexpr engine::NameHash GRENADE_MODE = "GrenadeMode";                      // bool

    /// Whether it is a step, or a landing.
    engine::Event<bool> OnFootstep;

    // The weapon whose model moves with the arms

    void Init(WeaponBehaviour& weapon);
    void AddWeapon(WeaponBehaviour* weapon);
    void RemoveWeapon();
    engine::Animator* WeaponAnimator() const;

    // All that moves

    void AddAnimator(engine::Animator* animator);
    bool RemoveAnimator(const engine::Animator* animator); // whether it was there
    void SetParameter(engine::NameHash parameter, float value);
    void SetParameter(engine::NameHash parameter, int value);
    void SetParameter(engine::NameHash parameter, bool value);
    /// Speed −1 leaves theirs.
    void SetTriggers(engine::NameHash trigger, bool ignoreLock = false, float speed = 1.0f, bool lockForReload = false);
    void ResetTriggers(engine::NameHash trigger);
    /// Whoever is held or dead neither stumbles, leaps nor falls any more, even if they were just about to.
    void ForgetSteps();
    void SetEnabled(bool enabled);
    bool IsAnimatorLocked() const;
    void MountVehicle() { SetTriggers(TRIGGER_MOUNT_APC, true); }

    // Aiming down the sights, from 0 to 1

    void OnStartAiming() { m_targetAim = 1.0f; }
    void OnStopAiming() { m_targetAim = 0.0f; }
    void SetCurrentAim(float newAim);
    void SetCurrentAim(float newAim, float targetAim);

    // The clips of the weapon, to fit what they show to how long it takes

    /// Seconds of a shot; with pumping and cocking, if wanted. The override is a part of the clip's name.
    float GetFireAnimationTime(bool includeExtraAnimations, std::string_view animationNameOverride = {}) const;
    /// The share of normal speed at which a shot is over when the next one may come.
    float GetFireSpeed(bool includeExtraAnimations) const;
    /// Seconds; −1 without such a clip.
    float GetClipLength(std::string_view clipEndsWith) const;
    /// Sets the parameter to the speed at which the clip lasts that long.
    void SetAnimationClipLength(std::string_view animationClip, engine::NameHash parameter, float length);

    /// Called by the arms as they move: "FootStep" and "FootLand".
    void TriggerAudio(std::string triggerID);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    // What the player does
    void OnBulletFired(bool wasAttacking, WeaponBehaviour* weapon, const PlayerAttack::Kills&, bool);
    void ShowShot(bool wasAttacking, const WeaponBehaviour& weapon);
    void OnReloadStart();
    void OnPutAwayWeapon() { SetTriggers(TRIGGER_HOLSTER, true); }
    void OnWeaponEquip(WeaponBehaviour* weapon, engine::SceneObject* model);
    void StopFiring() { SetParameter(PARAM_FIRING, false); }
    void OnWeaponUnequip(WeaponBehaviour*) { StopFiring(); }
    void OnAttachedGrenade() { SetParameter(PARAM_GRENADE_LAUNCHER, true); }
    void OnStartGrenadeThrow(float throwTime);
    void OnGrenadeRelease();

    // What happens to them
    void OnPlayerStumble(float side, ZombieBehaviour* zombie, int force);
    void OnPlayerJump() { SetTriggers(TRIGGER_JUMP); }
    void OnPlayerDeath(PlayerDeath::PlayerDeathType deathType, ZombieBehaviour* killer);
    void OnPlayerStopCalled();
    void OnPlayerResumeCalled();
    engine::Routine ResumeRunning();

    void StepAim();
    void ListenTo(const WeaponBehaviour& weapon, bool listen);
    engine::AnimationClip* FindClip(std::string_view ending) const;
    float GetReloadSpeed() const;
    float GetGrenadeSpeed(float throwTime) const;
    template <typename Visitor>
    void ForEachAnimator(const Visitor& visit) const;

    engine::Ref<engine::Animator> m_playerAnimator; // the arms
    float m_aimTime = 0.5f;                         // seconds from the hip to the eye
    engine::Curve m_curve = engine::Curve::EaseInOut(0.0f, 0.0f, 1.0f, 1.0f);

    std::vector<engine::Ref<engine::Animator>> m_animators; // the arms, then the weapon
    engine::Ref<WeaponBehaviour> m_currentWeapon;
    float m_targetAim = 0.0f;
    float m_currentAim = 0.0f;
    bool m_weaponStopsPlayer = false; // one of its clips does, until it lets them run on
};
