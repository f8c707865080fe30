/*
 * Chooses the icons for a weapon class and ammunition type. Both sprite getters go through
 * FindSpritesDefinition, which tries the exact class, then the class NONE, then falls back to the
 * first entry, so they share the same match and the same error.
 */
#include "content/sprites/WeaponPerkSpritesDefinitions.h"

#include "engine/controls/Sprite.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void WeaponPerkSpritesDefinition::Describe(TypeBuilder<WeaponPerkSpritesDefinition>& type)
{
    type.Field("WeaponClass", &WeaponPerkSpritesDefinition::WeaponClass)
        .Field("AmmoType", &WeaponPerkSpritesDefinition::AmmoType)
        .Field("m_menuSprite", &WeaponPerkSpritesDefinition::m_menuSprite)
        .Field("m_menuUnavailableSprite", &WeaponPerkSpritesDefinition::m_menuUnavailableSprite)
        .Field("m_hudSprite", &WeaponPerkSpritesDefinition::m_hudSprite);
}

void WeaponPerkSpritesDefinitions::Describe(TypeBuilder<WeaponPerkSpritesDefinitions>& type)
{
    type.Field("m_definitions", &WeaponPerkSpritesDefinitions::m_definitions);
}

const WeaponPerkSpritesDefinition& WeaponPerkSpritesDefinitions::FindSpritesDefinition(WeaponClass weaponClass,
                                                                                       AmmoType ammo) const
{
    // The class is the outer loop, so an exact entry wins even if a NONE entry for the same
    // ammunition stands before it in the list. The ammunition has to match in both passes.
    for (const WeaponClass wanted : {weaponClass, WeaponClass::NONE})
        for (const WeaponPerkSpritesDefinition& definition : m_definitions)
            if (definition.WeaponClass == wanted && definition.AmmoType == ammo)
                return definition;
    engine::Log::Error("Couldn't find WeaponPerkSpritesDefinition for class: " + base::EnumToText(weaponClass) +
                       ", ammo: " + base::EnumToText(ammo));
    // An empty list makes at throw std::out_of_range, so the asset needs at least one entry. The
    // reference returned points into m_definitions.
    return m_definitions.at(0);
}

engine::Sprite* WeaponPerkSpritesDefinitions::GetMenuSprite(WeaponClass weaponClass, AmmoType ammo,
                                                            bool unavailable) const
{
    // After a failed lookup this is the default entry, so the caller gets its icon instead of
    // null.
    const WeaponPerkSpritesDefinition& definition = FindSpritesDefinition(weaponClass, ammo);
    return unavailable ? definition.m_menuUnavailableSprite.get() : definition.m_menuSprite.get();
}

engine::Sprite* WeaponPerkSpritesDefinitions::GetHUDSprite(WeaponClass weaponClass, AmmoType ammo) const
{
    return FindSpritesDefinition(weaponClass, ammo).m_hudSprite.get();
}
