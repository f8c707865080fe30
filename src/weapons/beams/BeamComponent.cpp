/*
 * Turns a weapon's shots into calls on a BeamEffect, with the origin and duration that the
 * component holds. The alternating kind first chooses a muzzle and a beam from two parallel lists
 * and then leaves the firing to the base class.
 */
#include "weapons/beams/BeamComponent.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/beams/BeamEffect.h"
#include "weapons/damage/DamageTargetComponent.h"

void BeamComponent::Describe(engine::TypeBuilder<BeamComponent>& type)
{
    using Self = BeamComponent;
    type.Field("m_beam", &Self::m_beam)
        .Field("origin", &Self::origin)
        .Field("m_duration", &Self::m_duration)
        .Field("m_disableOnRelease", &Self::m_disableOnRelease);
}

bool BeamComponent::BeamActive() const
{
    return m_beam && m_beam->BeamsActive();
}

void BeamComponent::SetBeamEnabled(bool enabled)
{
    if (m_beam && enabled)
        m_beam->ActivateBeam(origin.get(), m_duration);
    else if (m_beam)
        m_beam->DeactivateBeam();
}

void BeamComponent::SetBeamTarget(engine::SceneObject* target)
{
    if (m_beam)
        m_beam->SetBeamTarget(target);
}

void BeamComponent::ActionReleased()
{
    // Without a damage component its duration counts as −1. A beam with the default of −1 then
    // stops on release, while one of 2 seconds runs out its time.
    const auto* damage = GetComponent<DamageTargetComponent>();
    if (m_disableOnRelease && (damage ? damage->Duration() : -1.0f) == m_duration)
        DeactivateBeam();
}

void AlternatingBeamComponent::Describe(engine::TypeBuilder<AlternatingBeamComponent>& type)
{
    using Self = AlternatingBeamComponent;
    type.Field("m_animator", &Self::m_animator).Field("m_origins", &Self::m_origins).Field("m_beams", &Self::m_beams);
}

int AlternatingBeamComponent::Index() const
{
    // The result is 0 or 1. Without an animator 7 rounds give 1 and 6 give 0, so each round spent
    // changes the turn.
    return m_animator ? static_cast<int>(m_animator->GetBool("RightFiring")) : m_weapon->AmmoCount() % 2;
}

bool AlternatingBeamComponent::IsBeamActive(int beamIndex) const
{
    return m_beams.at(static_cast<size_t>(beamIndex))->BeamsActive();
}

void AlternatingBeamComponent::WeaponAction(bool triggerHeld)
{
    const auto index = static_cast<size_t>(Index());
    SetOrigin(m_origins.at(index).get());
    // Origin and beam must be in place before the base class acts, because it activates whatever
    // m_beam refers to then.
    m_beam = m_beams.at(index);
    Super::WeaponAction(triggerHeld);
}
