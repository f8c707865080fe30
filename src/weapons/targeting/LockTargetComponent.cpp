#include "weapons/targeting/LockTargetComponent.h"

#include <algorithm>

bool LockTargetComponent::OnPotentialTargetsSelected(WeaponTargets& selected, const WeaponTargets& possible)
{
    if (!m_currentTarget)
        return false;
    if (std::ranges::find(possible, m_currentTarget) != possible.end())
        selected = {m_currentTarget};
    else
        RemoveTarget();
    return false;
}
