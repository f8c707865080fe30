#pragma once

#include "weapons/abilities/SecondaryFireComponent.h"

/// Switches the player's night vision, at no cost. That works only while the weapon is in hand, and the switch stays as
/// it was left.
class NVGToggleComponent : public SecondaryFireComponent
{
    ENGINE_TYPE(NVGToggleComponent, SecondaryFireComponent)

public:
    bool IsOn() const { return m_isOn; }
    void SetNightVisionOn(bool on);
    /// Whether the last of their own weapons that the player held has such a switch, and it is on.
    static bool IsOnForStartingWeapon();

    void TriggerSecondaryFire() override;
    void OnEquip() override;
    void OnPutAwayWeapon() override { SetNightVisionOn(false); }
    void OnUnequip() override;
    void OnWeaponRemoved() override;

protected:
    void OnStart() override { ShowMode(m_isOn); }

private:
    engine::Ref<WeaponFireModeUIDefinition> m_fireModeUIDefinition;
    bool m_isOn = false;
};
