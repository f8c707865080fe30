#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponent.h"

class BeamEffect;
class ParticlePlayer;
class ParticlePlayerAutomatic;

/// Plays an effect on whom a beam has reached.
class BeamImpactEffect : public WeaponComponent
{
    ENGINE_TYPE(BeamImpactEffect, WeaponComponent)

public:
    void ChangeTarget(engine::SceneObject* target);
    void PlayEffect(engine::SceneObject& target);
    void StopEffect();

protected:
    void OnUpdate() override;
    void OnDisable() override { StopEffect(); }

private:
    engine::Ref<BeamEffect> m_beameffect;
    engine::Ref<ParticlePlayer> m_beamParticle;
    bool m_instant = false; // does not wait for the beam's end to get there
    engine::Ref<engine::SceneObject> m_currentTarget;
};

/// Keeps an effect running at the muzzle while a beam is on.
class BeamMuzzleFlashEffect : public engine::Component
{
    ENGINE_TYPE(BeamMuzzleFlashEffect, engine::Component)

public:
    enum class ActiveCondition : int32_t
    {
        BeamActive,
        BeamActiveAndNotRetreating,
    };
    ENUM_NAMES_IN_CLASS(ActiveCondition, BeamActive, BeamActiveAndNotRetreating)

    bool ShouldBeamBeActive() const;

protected:
    void OnLateUpdate() override;

private:
    engine::Ref<BeamEffect> m_beameffect;
    engine::Ref<ParticlePlayerAutomatic> m_beamParticle;
    ActiveCondition m_deactivateCondition = ActiveCondition::BeamActive;
    bool m_particlesActive = false;
};
