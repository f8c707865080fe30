/*
 * Declares a component without state of its own: range and multiplier are read from its data at
 * each hit.
 */
#pragma once

#include "weapons/WeaponComponent.h"

/// Hits harder from close by.
class PointBlankDamageComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(PointBlankDamageComponent, WeaponComponent)

public:
    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;
};
