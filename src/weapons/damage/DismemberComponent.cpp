/*
 * Rolls for arms, legs and torso in turn and writes the first success into the record of the hit,
 * which is left as it was when all rolls fail.
 */
#include "weapons/damage/DismemberComponent.h"

#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "zombies/DamageInfo.h"

void DismemberComponent::Describe(engine::TypeBuilder<DismemberComponent>& type)
{
    type.Field("DefaultData", &DismemberComponent::DefaultData);
}

void DismemberComponent::ApplyDismemberment(const WeaponBehaviour* weapon, const DismemberData& data,
                                            DamageInfo& damage)
{
    if (damage.isCriticalHit)
        return;
    // Without a weapon the chances count unchanged. A product of 1 or more always succeeds.
    const float multiplier = weapon ? weapon->Ammo->DismembermentMultiplier() : 1.0f;
    const auto happens = [multiplier](float chance) {
        return engine::Random::Range(0.0f, 1.0f) <= multiplier * chance;
    };
    const auto oneOf = [](DismemberType first, DismemberType second) {
        return engine::Random::Range(0, 2) == 0 ? first : second;
    };
    // A later roll takes place only when the earlier ones fail, so the order matters: with 0.2 for
    // arms and legs and a multiplier of 1, legs come off in 0.8 × 0.2 = 16% of hits.
    if (happens(data.m_armDismemberChance))
        damage.dismemberType = oneOf(DismemberType::Shoulders, DismemberType::Elbows);
    else if (happens(data.m_legDismemberChance))
        damage.dismemberType = oneOf(DismemberType::Hips, DismemberType::Knees);
    else if (happens(data.m_torsoDismemberChance))
        damage.dismemberType = DismemberType::Torso;
}

void DismemberComponent::TargetDamaged(engine::SceneObject&, DamageInfo& damage)
{
    ApplyDismemberment(m_weapon.get(), OwnDataOrLevels(DefaultData), damage);
}
