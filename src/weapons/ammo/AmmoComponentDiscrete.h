/*
 * Holds the clip as a plain integer for the base class to reckon with.
 */
#pragma once

#include "weapons/ammo/AmmoComponent.h"

/// Whole rounds, some for each shot.
class AmmoComponentDiscrete : public AmmoComponent
{
    ENGINE_TYPE_PLAIN(AmmoComponentDiscrete, AmmoComponent)

public:
    int AmmoCount() const override { return m_ammo; }
    void SetAmmoCount(int ammo) override { m_ammo = ammo; }
    void UpdateFromComponent(const AmmoComponent& other) override;

    void WeaponAction(bool triggerHeld) override;
    // A full shot must be there: 1 round at 2 per shot does not fire.
    bool CanTriggerWeapon(bool) override { return m_ammo >= AmmoUsagePerShot(); }

private:
    int m_ammo = 0;
};
