/*
 * Tests one trait of a weapon per condition: class, firing type, level, definition or ammo type.
 * Each condition holds the wanted value in a public field, which Describe registers by name with
 * the type builder. CheckCondition, an override of the ConditionWithContext base, compares that
 * field with the weapon it is handed and changes no member of the condition.
 */
#include "content/conditions/WeaponConditions.h"

#include "engine/types/TypeBuilder.h"
#include "profile/SpecialAmmoHelpers.h"

void WeaponIsClassCondition::Describe(engine::TypeBuilder<WeaponIsClassCondition>& type)
{
    type.Field("m_weaponClass", &WeaponIsClassCondition::m_weaponClass);
}

bool WeaponIsClassCondition::CheckCondition(WeaponBehaviour& weapon) const
{
    return weapon.Definition().m_class == m_weaponClass;
}

void WeaponHasFiringTypeCondition::Describe(engine::TypeBuilder<WeaponHasFiringTypeCondition>& type)
{
    type.Field("m_firingType", &WeaponHasFiringTypeCondition::m_firingType);
}

bool WeaponHasFiringTypeCondition::CheckCondition(WeaponBehaviour& weapon) const
{
    return weapon.FiringType() == m_firingType;
}

void WeaponLevelCondition::Describe(engine::TypeBuilder<WeaponLevelCondition>& type)
{
    type.Field("m_levelCompare", &WeaponLevelCondition::m_levelCompare);
}

bool WeaponLevelCondition::CheckCondition(WeaponBehaviour& weapon) const
{
    // The comparison itself lives in m_levelCompare, which gets the level as a float.
    return m_levelCompare.EvaluateValue(static_cast<float>(weapon.WeaponLevel()));
}

void WeaponIsDefintionCondition::Describe(engine::TypeBuilder<WeaponIsDefintionCondition>& type)
{
    type.Field("m_weaponDefinition", &WeaponIsDefintionCondition::m_weaponDefinition);
}

bool WeaponIsDefintionCondition::CheckCondition(WeaponBehaviour& weapon) const
{
    // The reference is tested first, so an unset definition gives false instead of being
    // dereferenced for its name.
    return m_weaponDefinition && weapon.Definition().Name() == m_weaponDefinition->Name();
}

void WeaponHasAmmoTypeCondition::Describe(engine::TypeBuilder<WeaponHasAmmoTypeCondition>& type)
{
    type.Field("m_ammoType", &WeaponHasAmmoTypeCondition::m_ammoType);
}

bool WeaponHasAmmoTypeCondition::CheckCondition(WeaponBehaviour& weapon) const
{
    const WeaponDefinition& definition = weapon.Definition();
    // One match is enough, and the later lookups run only if the earlier ones fail. The first asks
    // this weapon itself; the other two go through its definition, so they answer alike for
    // weapons that share one.
    return weapon.PermanentSpecialAmmo() == m_ammoType ||
           SpecialAmmoHelpers::GetSelectedAmmo(definition.m_weaponIndex, true) == m_ammoType ||
           definition.GetSkinAmmoBoost() == m_ammoType;
}
