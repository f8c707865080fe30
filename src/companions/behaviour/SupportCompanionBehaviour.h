#pragma once

#include "companions/behaviour/CompanionBehaviour.h"

#include <optional>

/// One that a leader brings. Runs behind the player until an ability sends it ahead: to a zombie, which it attacks
/// once, or to a place, where it waits.
class SupportCompanionBehaviour : public CompanionBehaviour
{
    ENGINE_TYPE(SupportCompanionBehaviour, CompanionBehaviour)

public:
    /// From a place that the player does not see.
    void SetTargetPosition(const Vector3& from, const Vector3& target);
    void SetAttackTarget(const Vector3& from, SceneObject& target);
    /// Back behind the player.
    void OnAbilityRunOff();

    float AttackRadius() const override;
    bool CanSavePlayerNow(bool hasSavedThisRun) const override;
    void KillZombie(ZombieBehaviour* zombie, int animIndex) override;
    void TriggerTakeDownAnims(engine::Animator* unarmedAnimator, engine::Animator* cameraAnimator,
                              int animIndex) override;

protected:
    void AddSkill(const CompanionSkill* skill) override;
    bool ShouldRespawn() const override;
    void UpdateVelocity() override;
    void UpdateRunningTargetPosition(float distanceFromPlayer) override;
    void CheckForRetreat() override {} // it is behind anyway
    void UpdateStandby() override;
    bool CanPickNextTarget() override;
    Targets SelectPossibleTargets() override;
    void UpdateMoveToAttackTarget() override;
    void OnStartAttackAnim(int attackIndex) override;

    float MovementSpeed() const; // metres per second

    std::optional<Vector3> m_forcedTargetPosition; // in place of the one behind the player

private:
    void EnterIdleState();
    void WaitWhereNoWayLeadsOn(float step);
    void UpdateLocalAvoidance();
    bool SeesObstacle() const;
    /// The way round what is ahead; none where nothing is, or no way leads round it.
    std::optional<Vector3> FindWayRound() const;

    std::string m_standbyAnimTrigger = "Jump"; // a number of the animator: which way to wait, 0 for none
    int m_standbyAnimVariants = 3;
    bool m_multipleSavesPerRunAvailable = false;
    int m_attacksCounter = 0; // since it was sent
    float m_timeHeld = 0.0f;  // seconds without headway
    float m_lastLocalAvoidancePassTime = 0.0f;
    std::optional<Vector3> m_wayRound; // what it saw then
};
