#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/damage/DismemberData.h"

#include <string>

/// Shoots limbs off as the distance decides.
class ProximityDismemberComponent : public WeaponComponent
{
    ENGINE_TYPE(ProximityDismemberComponent, WeaponComponent)

public:
    struct DismemberInfo
    {
        ENGINE_RECORD(DismemberInfo)

        DismemberData dismemberData;
        std::string AnimationOverride; // of the death; empty: the weapon's
        int MaxDistance = -1;          // metres ahead of the player; −1: any
        int EffectLimit = -1;          // hits of one shot; content has to set it
        int ZombiesKilled = 0;         // hits of this shot so far
    };

    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;
    void PostWeaponAction() override;

private:
    std::vector<DismemberInfo> m_dismemberInfo; // all that fit apply
};
