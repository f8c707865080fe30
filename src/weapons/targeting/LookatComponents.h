#pragma once

#include "utils/maths/SpringValue.h"
#include "weapons/WeaponComponent.h"
#include "weapons/models/WeaponLookat.h"

// Weapons that follow their targets in a way of their own, for as long as they are in hand.

/// Within other limits, or not at all.
class AimingRestrictionComponent : public WeaponComponent
{
    ENGINE_TYPE(AimingRestrictionComponent, WeaponComponent)

public:
    void OnEquip() override;
    void OnUnequip() override;

private:
    bool m_disableAimingCompletetly = false;
    float m_maxHorizontalMovementDegrees = WeaponLookat::NoOverride;
    float m_minYHeight = WeaponLookat::NoOverride;
    float m_maxYHeight = WeaponLookat::NoOverride;
};

/// On another spring, which takes over where the aim is and hands it back there.
class AimSpringComponent : public WeaponComponent
{
    ENGINE_TYPE(AimSpringComponent, WeaponComponent)

public:
    void OnEquip() override;
    void OnUnequip() override;

private:
    SpringValue m_springJoint;
};
