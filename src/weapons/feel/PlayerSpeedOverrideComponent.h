#pragma once

#include "weapons/WeaponComponent.h"

/// The player runs at another speed while they have this weapon in hand.
class PlayerSpeedOverrideComponent : public WeaponComponent
{
    ENGINE_TYPE(PlayerSpeedOverrideComponent, WeaponComponent)

public:
    void OnEquip() override;
    void OnUnequip() override;

private:
    static constexpr float NoOverride = -1.0f;

    float m_speedOverride = NoOverride; // metres a second
};
