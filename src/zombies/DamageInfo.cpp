/*
 * Registers by name those fields of a hit that say what it does, from its damage to its death
 * animation.
 */
#include "zombies/DamageInfo.h"

#include "engine/types/TypeBuilder.h"

void DamageInfo::Describe(engine::TypeBuilder<DamageInfo>& type)
{
    // Not registered are explodes, ammo, fatal, weapon, companion and projectile, which keep their
    // defaults until code fills them in.
    type.Field("damageAmount", &DamageInfo::damageAmount)
        .Field("delayedExplosionDamage", &DamageInfo::delayedExplosionDamage)
        .Field("isCriticalHit", &DamageInfo::isCriticalHit)
        .Field("dismemberType", &DamageInfo::dismemberType)
        .Field("pointBlank", &DamageInfo::pointBlank)
        .Field("ignoreArmour", &DamageInfo::ignoreArmour)
        .Field("knockbackInfo", &DamageInfo::knockbackInfo)
        .Field("delayedExplosionKnockback", &DamageInfo::delayedExplosionKnockback)
        .Field("deathAnimation", &DamageInfo::deathAnimation)
        .Field("CreateOpenWound", &DamageInfo::CreateOpenWound);
}
