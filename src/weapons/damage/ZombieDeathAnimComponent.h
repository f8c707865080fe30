#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/damage/DamageInfoCondition.h"

#include <string>

/// Lets zombies die in a way of its own, whatever the weapon would do. Skins bring it along.
class ZombieDeathAnimComponent : public WeaponComponent
{
    ENGINE_TYPE(ZombieDeathAnimComponent, WeaponComponent)

public:
    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;
    void ZombieExplode(engine::SceneObject& target) override;

    DamageInfoConditionData m_damageInfoConditionData; // for components that derive from this one
    std::string m_deathAnim;                           // see ZombieAnimationSet
    bool m_appliedToExplodedZombies = false;
};
