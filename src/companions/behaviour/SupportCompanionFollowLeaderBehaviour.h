#pragma once

#include "companions/behaviour/SupportCompanionBehaviour.h"

/// Runs beside and a little behind its leader, and helps to bring down whom the leader attacks.
class SupportCompanionFollowLeaderBehaviour : public SupportCompanionBehaviour
{
    ENGINE_TYPE(SupportCompanionFollowLeaderBehaviour, SupportCompanionBehaviour)

public:
    void SetLeader(CompanionBehaviour& leader);

protected:
    void OnInit() override;
    bool ShouldRespawn() const override;
    void UpdateVelocity() override;
    void OnRestartRunning() override;
    void UpdateRunningTargetPosition(float) override {} // see TakePlace
    bool CanPickNextTarget() override;
    Targets SelectPossibleTargets() override;
    SceneObject* CheckForZombieTarget(const Targets& candidates) override;
    void UpdateMoveToAttackTarget() override;
    bool CheckIfMustAttack(const Vector3& targetPosition) override;

private:
    ZombieBehaviour* LeadersVictim() const;
    /// In the formation as it is now.
    void TakePlace();
    void StartAttack();

    float m_positionUpdateFrequency = 0.75f; // seconds
    engine::Ref<CompanionBehaviour> m_leader;
    float m_targetPosUpdateTimer = Utils::NoTimerRunning;
    Vector3 m_attackOffset; // from the leader's side of the victim
};
