/*
 * Waits m_delay seconds after a hit whose record meets the condition, then deactivates the target
 * if it still exists.
 */
#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/damage/DamageInfoCondition.h"

/// After certain hits, the target vanishes.
class DisableZombieObjPostDmgComponent : public WeaponComponent
{
    ENGINE_TYPE(DisableZombieObjPostDmgComponent, WeaponComponent)

public:
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

private:
    DamageInfoConditionData m_damageInfoConditionData;
    float m_delay = 0.0f; // seconds
};
