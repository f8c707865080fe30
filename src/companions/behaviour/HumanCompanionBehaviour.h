#pragma once

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/events/Event.h"

#include <functional>
#include <optional>

class CompanionWeaponBehaviour;
class HumanCompanionDefinition;
class MuzzleFlashEffectPlayer;
struct HumanCompanionData;

/// A companion with a weapon. Stops to shoot, now and then falls back behind the player, throws grenades when asked.
/// Abilities set it on one place with others: then it fires in bursts without stopping.
class HumanCompanionBehaviour : public CompanionBehaviour
{
    ENGINE_TYPE(HumanCompanionBehaviour, CompanionBehaviour)

public:
    using TargetSelector = std::function<Targets(const SceneObject& soldier)>;

    // Beside those of all companions.
    static constexpr engine::NameHash PARAM_LOCKED = "Locked"; // its animation must not be cut short
    static constexpr engine::NameHash PARAM_SOLDIER_TAKE_DOWN_INDEX = "SoldierTakeDownIndex"; // of the player's hands
    static constexpr engine::NameHash PARAM_DUCKING = "Ducking"; // it runs so low that the player can shoot over it
    static constexpr engine::NameHash TRIGGER_RESET = "Reset";

    /// Any of them begins to shoot.
    static inline engine::Event<> OnAttack;

    const HumanCompanionDefinition& HumanDefinition() const;
    const HumanCompanionData& HumanCompanionBaseData() const;
    CompanionWeaponBehaviour* WeaponBehaviour() const { return m_weaponBehaviour.get(); }
    bool HasWeapon() const override { return static_cast<bool>(m_weaponBehaviour); }

    /// By the player's own thrower, with so much force on top.
    void ThrowGrenade(const Vector3& additionalForce);

    // Aiming

    /// Takes half a second.
    void Aim(bool back);
    bool IsAimingDone() const;
    /// Somebody else moves the weapon.
    void SetAimingOverriden(bool overriden) { m_aimingOverriden = overriden; }

    // Fire together with others. What is set here stays when it is over, but for the mode and the radius.

    bool IsInConcentratedFireMode() const { return m_isInConcentratedFireMode; }
    void SetConcentratedFireMode(bool concentrated);
    /// In place of the radius of its attacks, metres.
    void SetAttackRadiusOverride(std::optional<float> radius) { m_attackRadiusOverride = radius; }
    /// In place of its own look for targets.
    void SetZombieSelectOverride(TargetSelector selector) { m_zombieSelectOverride = std::move(selector); }
    void SetBurstFireDelay(float seconds) { m_burstFireDelayLength = seconds; }
    /// Seconds, from now and from each target's end, until it takes another one even where its own rules forbid it.
    void SetAttackDelays(float now, float afterKill);

    // As every companion, in a soldier's way

    void SetState(CompanionState state) override;
    float AttackRadius() const override;
    float TargetDistanceAhead() const override;
    void KillZombie(ZombieBehaviour* zombie, int animIndex) override;
    void SetAnimationTrigger(engine::NameHash trigger, bool ignoreLock = false) override;
    void TriggerTakeDownAnims(engine::Animator* unarmedAnimator, engine::Animator* cameraAnimator,
                              int animIndex) override;
    void EndLastChanceAttacking() override;
    std::string GetAudioEventString(std::string_view format) const override;

protected:
    void OnInit() override;
    void OnUpdate() override;
    void UpdateTimers() override;
    uint32_t GetCollisionLayers() const override;
    bool DoesStruggleAndCover() const override { return true; }
    const SceneObject* AvoidObstacles() override;
    bool AllowRotationUpdate() const override { return !m_isInConcentratedFireMode; }
    bool ResetSpeedUponRestartRunning() const override;
    void OnUpdateRunning() override;
    void UpdateRunningTargetPosition(float distanceFromPlayer) override;
    void CheckForRetreat() override;
    void StartRetreating() override;
    bool MustRestartRunning() override;
    bool CanPickNextTarget() override;
    Targets SelectPossibleTargets() override;
    bool HasWayTo(const ZombieBehaviour&) const override { return true; } // they shoot
    void OnBeginAttacking() override;
    bool CheckIfKeepsTarget() const override;
    bool CheckIfMustAttack(const Vector3& targetPosition) override;
    void OnStartAttackAnim(int attackIndex) override;
    void UpdateAttackingZombie() override;

private:
    /// Of a lane, by what stands there.
    struct Obstruction
    {
        float cost = 0.0f;
        float distance = 0.0f;
        engine::Ref<SceneObject> obstacle; // none: it is free

        /// Whoever takes it gets no further.
        bool Stops() const { return obstacle && distance < 1.0f; } // metres
    };

    void MakeWeapon();
    /// Of its models; −1 for none.
    void ShowWeapon(int index) const;
    void ChangeWeaponForTakeDown(int takeDownIndex) const;
    engine::Routine MoveAim(float target);
    void FireBurst();
    bool IsBeforeGun() const;
    bool MayFallBack() const;
    bool MustCrossBehind() const;
    Obstruction ObstructionOf(float lane) const;
    engine::Routine Shoot(engine::Ref<SceneObject> target, float delay);
    void PlayAttackAudio() const;
    void AimFlashAt(const Vector3& target) const;

    // Wired by the template
    engine::Ref<SceneObject> m_grenadeAttach; // grenades leave from here, and the weapon lies here
    std::vector<engine::Ref<SceneObject>> m_weapons;
    int m_equippedWeaponIndex = -1; // the one for every day
    engine::Ref<MuzzleFlashEffectPlayer> m_muzzleFlashEffect;
    engine::Ref<SceneObject> m_weaponPrefab; // none: the weapon lies on the template
    engine::Ref<CompanionWeaponBehaviour> m_weaponBehaviour;

    // Falling back
    float m_retreatCooldown = Utils::NoTimerRunning; // until it thinks of it again
    float m_retreatDurationTimer = Utils::NoTimerRunning;
    float m_nextSide = 1.0f; // on which it comes up again from behind the player: 1 is its own, -1 the other

    // Aiming
    engine::RoutineHandle m_aimingCoroutine;
    float m_currentAimingValue = 0.0f; // where it is going: 0 down, 1 up
    bool m_aimingOverriden = false;

    // Fire together with others
    bool m_isInConcentratedFireMode = false;
    std::optional<float> m_attackRadiusOverride;
    TargetSelector m_zombieSelectOverride;
    float m_attackDelayTimer = Utils::NoTimerRunning;
    float m_attackDelay = 0.0f;
    engine::Ref<ZombieBehaviour> m_lastTarget;
    float m_burstFireDelay = Utils::NoTimerRunning;
    float m_burstFireDelayLength = 0.0f;
};
