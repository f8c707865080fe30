#pragma once

#include "weapons/abilities/SecondaryFireComponent.h"

/// The control for an EquipTempWeaponComponent on the same model: the ability's button, which finger, key and gamepad
/// all reach. An empty weapon brings out no other.
class TempWeaponAbilityComponent : public SecondaryFireComponent
{
    ENGINE_TYPE_PLAIN(TempWeaponAbilityComponent, SecondaryFireComponent)

public:
    bool SecondaryFireAvailable() override;
    void TriggerSecondaryFire() override;
    void RefreshHUD(bool active) override;

protected:
    void OnUpdate() override;

private:
    bool m_shown = false;
};
