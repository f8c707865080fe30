#pragma once

#include "weapons/abilities/DataSwapComponent.h"

/// A selector on the weapon: each press goes over to its other way of firing, and stays there.
class DataSwapAbilityComponent : public DataSwapComponent
{
    ENGINE_TYPE(DataSwapAbilityComponent, DataSwapComponent)

public:
    void TriggerSecondaryFire() override;
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void OnWeaponRemoved() override;

private:
    engine::Ref<WeaponFireModeUIDefinition> m_fireModeUIDefinition;
};
