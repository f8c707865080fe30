#pragma once

#include "companions/behaviour/CompanionBehaviour.h"

#include <optional>

/// A companion that others follow, or that the abilities of a squad come from.
class SquadLeaderCompanionBehaviour : public CompanionBehaviour
{
    ENGINE_TYPE_PLAIN(SquadLeaderCompanionBehaviour, CompanionBehaviour)

public:
    /// While its ability is active it attacks at once, and soon again.
    void OnAbilityActivated();
    virtual void OnAbilityRunOff();

    void KillZombie(ZombieBehaviour* zombie, int animIndex) override;

protected:
    void AddSkill(const CompanionSkill* skill) override;
    void OnBeginAttacking() override;
    void OnRestartRunning() override;

private:
    /// To the size of the zombie that it attacks.
    engine::Routine ScaleTo(Vector3 size);

    float m_attackCooldownOverrideValue = 0.0f; // seconds
    std::optional<float> m_attackCooldownOverride;
};
