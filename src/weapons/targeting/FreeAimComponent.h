#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/targeting/FreeAimData.h"

class FreeAimingModeNoSnapping;

/// Lets the player aim freely for as long as they hold the weapon.
class FreeAimComponent : public WeaponComponent
{
    ENGINE_TYPE(FreeAimComponent, WeaponComponent)

public:
    /// As suits the way in which the player steers.
    void UpdateAimingStats() const;
    void SetAimingData(const FreeAimData& data) const;

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void OnUnequip() override;

private:
    FreeAimingModeNoSnapping& Mode() const;
    void OnInputSchemeChanged(int) { UpdateAimingStats(); }

    FreeAimData m_freeAimDefaultData;       // when the weapon's level has none
    FreeAimData m_freeAimStickOverrideData; // while it is active, for those who steer with a stick
};
