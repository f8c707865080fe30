/*
 * Narrows the weapon's selection to the target it has locked on to, and keeps the beam, if there
 * is one, on the same target.
 */
#include "weapons/targeting/LockTargetComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/beams/BeamComponent.h"

#include <algorithm>

void LockTargetComponent::Describe(engine::TypeBuilder<LockTargetComponent>& type)
{
    type.Field("m_beamComponent", &LockTargetComponent::m_beamComponent);
}

void LockTargetComponent::SetTarget(engine::SceneObject* target)
{
    m_currentTarget = target;
    if (m_beamComponent)
        m_beamComponent->SetBeamTarget(target);
}

bool LockTargetComponent::OnPotentialTargetsSelected(WeaponTargets& selected, const WeaponTargets& possible)
{
    if (!m_currentTarget)
        return false;
    // A target that is no longer possible is let go, and the selection then stays as the caller
    // filled it.
    if (std::ranges::find(possible, m_currentTarget) != possible.end())
        selected = {m_currentTarget};
    else
        RemoveTarget();
    return false;
}
