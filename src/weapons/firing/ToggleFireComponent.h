#pragma once

#include "weapons/WeaponComponent.h"

/// For those who play by tapping: one tap starts to fire, the next one stops.
class ToggleFireComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(ToggleFireComponent, WeaponComponent)

public:
    bool CanReleaseTrigger() override { return !m_weaponActive; }
    /// Or it would fire by itself when it is lent again, and the first tap would stop it.
    void OnUnequip() override { m_weaponActive = false; }

protected:
    void OnUpdate() override;

private:
    bool m_weaponActive = false;
    bool m_wasAttacking = false;
};
