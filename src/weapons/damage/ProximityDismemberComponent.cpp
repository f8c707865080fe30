/*
 * Dismembers what the weapon hits by distance. Each entry has a budget of hits, which
 * TargetDamaged spends and PostWeaponAction refills.
 */
#include "weapons/damage/ProximityDismemberComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/DismemberComponent.h"
#include "zombies/DamageInfo.h"

void ProximityDismemberComponent::DismemberInfo::Describe(engine::TypeBuilder<DismemberInfo>& type)
{
    type.Field("dismemberData", &DismemberInfo::dismemberData)
        .Field("AnimationOverride", &DismemberInfo::AnimationOverride)
        .Field("MaxDistance", &DismemberInfo::MaxDistance)
        .Field("EffectLimit", &DismemberInfo::EffectLimit);
}

void ProximityDismemberComponent::Describe(engine::TypeBuilder<ProximityDismemberComponent>& type)
{
    type.Field("m_dismemberInfo", &ProximityDismemberComponent::m_dismemberInfo);
}

void ProximityDismemberComponent::TargetDamaged(engine::SceneObject& target, DamageInfo& damage)
{
    const float distance = m_weapon->DistanceAhead(target);
    for (DismemberInfo& info : m_dismemberInfo)
    {
        // With a MaxDistance of 5, a target at 5.0 metres is near and one at 5.1 is not.
        const bool near = info.MaxDistance == -1 || distance <= static_cast<float>(info.MaxDistance);
        // The count is compared before it grows, so a limit of 2 lets hits through at 0 and 1 and
        // stops the third.
        if (!near || info.ZombiesKilled >= info.EffectLimit)
            continue;
        DismemberComponent::ApplyDismemberment(m_weapon.get(), info.dismemberData, damage);
        // A later entry that fits overwrites the animation of an earlier one, so the order in the
        // list matters.
        if (!info.AnimationOverride.empty())
            damage.deathAnimation = info.AnimationOverride;
        ++info.ZombiesKilled;
    }
}

void ProximityDismemberComponent::PostWeaponAction()
{
    for (DismemberInfo& info : m_dismemberInfo)
        info.ZombiesKilled = 0;
}
