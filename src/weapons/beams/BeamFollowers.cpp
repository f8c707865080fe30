/*
 * Two effects watch a BeamEffect each frame and start or stop particles when its state changes.
 * One remembers the target it plays on, the other whether its particles run, so an unchanged beam
 * does not start them again. Neither changes the beam.
 */
#include "weapons/beams/BeamFollowers.h"

#include "engine/types/TypeBuilder.h"
#include "graphics/particles/ParticlePlayer.h"
#include "graphics/particles/ParticlePlayerAutomatic.h"
#include "weapons/beams/BeamEffect.h"

void BeamImpactEffect::Describe(engine::TypeBuilder<BeamImpactEffect>& type)
{
    using Self = BeamImpactEffect;
    type.Field("m_beameffect", &Self::m_beameffect)
        .Field("m_beamParticle", &Self::m_beamParticle)
        .Field("m_instant", &Self::m_instant);
}

void BeamImpactEffect::OnUpdate()
{
    // A beam that retreats is not active either.
    const bool touches = m_beameffect->BeamsActive() && (m_instant || m_beameffect->IsAttachedToTarget());
    // Going from one target straight to another is a change as well, and a beam that touches
    // nobody yields null, which ends the effect.
    if (engine::SceneObject* wanted = touches ? m_beameffect->Target() : nullptr; wanted != m_currentTarget.get())
        ChangeTarget(wanted);
}

void BeamImpactEffect::ChangeTarget(engine::SceneObject* target)
{
    // Stopping has to come first, because StopEffect clears the target that PlayEffect then sets.
    if (m_currentTarget)
        StopEffect();
    if (target)
        PlayEffect(*target);
}

void BeamImpactEffect::PlayEffect(engine::SceneObject& target)
{
    m_currentTarget = &target;
    m_beamParticle->SetParticleParent(&target);
    m_beamParticle->PlayParticleEffectAtPoint(&target);
}

void BeamImpactEffect::StopEffect()
{
    // OnDisable comes here too, with or without an effect playing. Forgetting the target lets the
    // next update start afresh.
    if (m_beamParticle)
        m_beamParticle->Stop();
    m_currentTarget = nullptr;
}

void BeamMuzzleFlashEffect::Describe(engine::TypeBuilder<BeamMuzzleFlashEffect>& type)
{
    using Self = BeamMuzzleFlashEffect;
    type.Field("m_beameffect", &Self::m_beameffect)
        .Field("m_beamParticle", &Self::m_beamParticle)
        .Field("m_deactivateCondition", &Self::m_deactivateCondition);
}

bool BeamMuzzleFlashEffect::ShouldBeamBeActive() const
{
    // Despite its name, the field holds the condition under which the particles run, not the one
    // that ends them.
    switch (m_deactivateCondition)
    {
    case ActiveCondition::BeamActive:
        return m_beameffect->BeamsActive();
    case ActiveCondition::BeamActiveAndNotRetreating:
        return m_beameffect->BeamsActive() && !m_beameffect->IsBeamRetreating();
    }
    return false;
}

void BeamMuzzleFlashEffect::OnLateUpdate()
{
    if (ShouldBeamBeActive() == m_particlesActive)
        return;
    // The two states differ at this point, so flipping the flag makes it equal to the wanted one.
    m_particlesActive = !m_particlesActive;
    if (m_particlesActive)
        m_beamParticle->fireAutomaticWeapon();
    else
        m_beamParticle->ceaseFireAutomaticWeapon();
}
