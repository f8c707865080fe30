#pragma once

#include "weapons/WeaponComponent.h"

/// Now and then a bullet finds the head.
class CriticalHitComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(CriticalHitComponent, WeaponComponent)

public:
    float CritChance() const;
    /// Draws now what the next hit will be, so that what flies there can aim at the head. True for a critical one.
    bool CacheCrit();

    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;

private:
    float m_cachedCrit = -1.0f; // −1: nothing was drawn
};

/// What all critical hits do to the record of a hit.
void ApplyCriticalHit(const WeaponBehaviour& weapon, int damageMultiplier, DamageInfo& damage);
