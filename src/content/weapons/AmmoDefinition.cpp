/*
 * Describes the fields of the ammunition assets to the type builder and finds the definition that
 * goes with a weapon. Both lookups walk m_definitions from the front, let Fits judge type and
 * class, and stop at the first match, so the order of the list decides between several candidates.
 * The longer lookup also compares the weapon's index.
 */
#include "content/weapons/AmmoDefinition.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void AmmoDefinition::Describe(TypeBuilder<AmmoDefinition>& type)
{
    type.Field("m_type", &AmmoDefinition::m_type)
        .Field("m_classRestriction", &AmmoDefinition::m_classRestriction)
        .Field("m_weaponRestriction", &AmmoDefinition::m_weaponRestriction)
        .Field("m_muzzleEffect", &AmmoDefinition::m_muzzleEffect)
        .Field("m_tracerEffect", &AmmoDefinition::m_tracerEffect)
        .Field("m_impactEffect", &AmmoDefinition::m_impactEffect)
        .Field("m_fireSound", &AmmoDefinition::m_fireSound)
        .Field("m_impactSound", &AmmoDefinition::m_impactSound)
        .Field("m_dismembermentOverride", &AmmoDefinition::m_dismembermentOverride)
        .Field("m_damageMultiplier", &AmmoDefinition::m_damageMultiplier)
        .Field("m_dismembermentMultiplier", &AmmoDefinition::m_dismembermentMultiplier)
        .Field("m_fireCooldownMultiplier", &AmmoDefinition::m_fireCooldownMultiplier)
        .Field("m_reloadTimeMultiplier", &AmmoDefinition::m_reloadTimeMultiplier)
        .Field("m_ammoCapacityMultiplier", &AmmoDefinition::m_ammoCapacityMultiplier)
        .Field("m_critChanceMultiplier", &AmmoDefinition::m_critChanceMultiplier)
        .Field("m_armouredDamageMultiplier", &AmmoDefinition::m_armouredDamageMultiplier)
        .Field("m_splashRadiusMultiplier", &AmmoDefinition::m_splashRadiusMultiplier)
        .Field("m_startingAmmoMultiplier", &AmmoDefinition::m_startingAmmoMultiplier)
        .Field("m_smallAmmoCrateMultiplier", &AmmoDefinition::m_smallAmmoCrateMultiplier)
        .Field("m_mediumAmmoCrateMultiplier", &AmmoDefinition::m_mediumAmmoCrateMultiplier)
        .Field("m_largeAmmoCrateMultiplier", &AmmoDefinition::m_largeAmmoCrateMultiplier)
        .Field("m_penetrationWidth", &AmmoDefinition::m_penetrationWidth)
        .Field("m_penetrationInitialFalloff", &AmmoDefinition::m_penetrationInitialFalloff)
        .Field("m_penetrationSecondaryFalloff", &AmmoDefinition::m_penetrationSecondaryFalloff)
        .Field("m_penetrationMinRange", &AmmoDefinition::m_penetrationMinRange);
}

void AmmoDefinitionList::Describe(TypeBuilder<AmmoDefinitionList>& type)
{
    type.Field("m_definitions", &AmmoDefinitionList::m_definitions);
}

namespace
{

// Holds the test that both lookups share. An empty reference in the list gives false here, which
// is why the callers may read the definition's fields after it without a check of their own.
bool Fits(const AmmoDefinition* definition, AmmoType ammoType, WeaponClass weaponClass)
{
    // A definition for SHOTGUN is refused to a PISTOL, while one for NONE suits both. Asking with
    // NONE finds only definitions that have no class restriction.
    return definition && definition->m_type == ammoType &&
           (definition->m_classRestriction == WeaponClass::NONE || definition->m_classRestriction == weaponClass);
}

} // namespace

// Say two entries have the right type and class, the first restricted to weapon 7 and the second
// to −1. Weapon 7 gets the first and weapon 3 the second; in the reverse order weapon 7 would
// never reach its own.
AmmoDefinition* AmmoDefinitionList::GetAmmoDefinition(AmmoType ammoType, WeaponClass weaponClass, int weaponIndex) const
{
    for (const engine::Ref<AmmoDefinition>& definition : m_definitions)
        if (Fits(definition.get(), ammoType, weaponClass) &&
            (definition->m_weaponRestriction < 0 || definition->m_weaponRestriction == weaponIndex))
            return definition.get();
    return nullptr;
}

// With the same two entries this returns the one for weapon 7, because m_weaponRestriction is not
// looked at.
AmmoDefinition* AmmoDefinitionList::GetAmmoDefinition(AmmoType ammoType, WeaponClass weaponClass) const
{
    for (const engine::Ref<AmmoDefinition>& definition : m_definitions)
        if (Fits(definition.get(), ammoType, weaponClass))
            return definition.get();
    return nullptr;
}
