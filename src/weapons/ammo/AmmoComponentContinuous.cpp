/*
 * Drains a fractional tank by frame time while the trigger is held and reports the level to the
 * display each time.
 */
#include "weapons/ammo/AmmoComponentContinuous.h"

#include "engine/time/Time.h"
#include "player/attacking/PlayerAttack.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"

#include <cmath>

int AmmoComponentContinuous::AmmoCount() const
{
    // Rounded up, so a remainder of 0.2 still counts as 1 and the weapon is not out of ammo while
    // it can fire.
    return static_cast<int>(std::ceil(m_ammo));
}

void AmmoComponentContinuous::SetAmmoExcact(float ammo)
{
    m_ammo = std::floor(ammo);
}

void AmmoComponentContinuous::UpdateFromComponent(const AmmoComponent& other)
{
    SetAmmoCount(other.AmmoCount());
    m_ammoStored = other.AmmoStored();
}

void AmmoComponentContinuous::RefreshHUDAmmo()
{
    if (UIHUD* hud = m_weapon->PlayerAttack->HUD())
        hud->SetContinuousAmmo(m_ammo, static_cast<float>(MaxAmmo()));
    if (RefreshAmmoHandler)
        RefreshAmmoHandler();
}

void AmmoComponentContinuous::OnUpdate()
{
    if (!m_active)
        return;
    m_ammo -= engine::Time::Delta() * m_ammoConsumptionMultiplier;
    RefreshHUDAmmo();
}
