#pragma once

#include "weapons/damage/CompanionDamageComponent.h"

namespace engine
{
class Animator;
} // namespace engine
class BeamComponent;
class ClampedRotatorNode;

/// The damage of a companion's beam, which burns one target for a while. It fires at nobody else meanwhile.
class CompanionBeamDamageComponent : public CompanionDamageComponent
{
    ENGINE_TYPE(CompanionBeamDamageComponent, CompanionDamageComponent)

public:
    float LastDuration() const { return m_lastDuration; }

    void OnEquip() override;
    bool CanTriggerWeapon(bool) override { return !m_dotActive; }

protected:
    using CompanionDamageComponent::DamageZombie;
    void DamageZombie(engine::SceneObject& target, int targetIndex) override;

private:
    engine::Routine Attack(engine::Ref<engine::SceneObject> target);
    engine::Routine Burn(engine::Ref<engine::SceneObject> target);
    engine::Routine BlendAiming(float value);
    engine::Animator& CompanionAnimator() const;
    /// As long as the squad's ability, while that has all fire together.
    float ChooseDuration() const;

    engine::Ref<BeamComponent> m_beamComponent;
    engine::Ref<ClampedRotatorNode> m_rotationNode; // turns the companion's upper half
    float m_duration = 1.0f;                        // seconds of burning
    float m_beamDelay = 0.0f;                       // seconds before
    float m_aimingTime = 0.1f;                      // seconds to take aim, and to lower the weapon
    float m_postBeamDelay = 0.1f;                   // seconds after
    engine::Ref<engine::SceneObject> m_muzzleFlash;
    bool m_dotActive = false; // it is burning somebody
    float m_lastDuration = 0.0f;
};
