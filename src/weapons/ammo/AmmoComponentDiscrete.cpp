/*
 * Takes each shot's rounds from the clip and can continue with another component's counts.
 */
#include "weapons/ammo/AmmoComponentDiscrete.h"

#include "weapons/ammo/AmmoData.h"

#include <algorithm>

void AmmoComponentDiscrete::UpdateFromComponent(const AmmoComponent& other)
{
    m_ammo = other.AmmoCount();
    m_ammoStored = other.AmmoStored();
}

void AmmoComponentDiscrete::WeaponAction(bool)
{
    // Never below zero.
    m_ammo = std::max(m_ammo - Data().m_ammoUsagePerShot, 0);
    RefreshHUDAmmo();
}
