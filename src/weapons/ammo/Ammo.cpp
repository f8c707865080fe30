/*
 * Resolves ammunition kinds to definitions and combines the three loaded ones into the values a
 * weapon asks for. The definition list is loaded in OnCreate and released in OnDestroy, and a
 * lookup without it finds nothing. Setters by kind fill one slot each and leave it alone when the
 * lookup fails. Readers walk the slots in the order permanent, skin, boost: kinds, effects and
 * sounds come from the first match, while multipliers take in every filled slot.
 */
#include "weapons/ammo/Ammo.h"

#include "profile/SpecialAmmoHelpers.h"
#include "profile/prizes/ItemKinds.h"

void Ammo::OnCreate()
{
    m_definitions = BundledObject::CreateFromPath<BundledObjectOf<AmmoDefinitionList>>(
        "weapons:AmmoDefinitions/AmmoDefinitionList");
    m_definitions.Load(true);
}

void Ammo::OnDestroy()
{
    m_definitions.Unload();
}

void Ammo::SetPermanentAmmoType(AmmoType ammoType, WeaponClass weaponClass)
{
    if (AmmoDefinition* definition = GetAmmoDefinition(ammoType, weaponClass))
        SetWeaponPermanentAmmo(definition);
}

void Ammo::SetSkinAmmoType(AmmoType ammoType, WeaponClass weaponClass)
{
    if (AmmoDefinition* definition = GetAmmoDefinition(ammoType, weaponClass))
        SetWeaponSkinAmmo(definition);
}

AmmoType Ammo::SetAmmoType(AmmoType ammoType, WeaponClass weaponClass, int weaponIndex)
{
    AmmoDefinition* definition = GetAmmoDefinition(ammoType, weaponClass, weaponIndex);
    if (!definition)
        return AmmoType::STANDARD;
    SetWeaponBoostAmmo(definition);
    return ammoType;
}

AmmoType Ammo::SelectedAmmo(int weaponIndex)
{
    return SpecialAmmoHelpers::GetSelectedAmmo(weaponIndex, true);
}

AmmoType Ammo::EquipWeaponSpecificAmmo(WeaponClass weaponClass, int weaponIndex)
{
    return SetAmmoType(SelectedAmmo(weaponIndex), weaponClass, weaponIndex);
}

AmmoDefinition* Ammo::GetAmmoDefinition(AmmoType ammoType, WeaponClass weaponClass, int weaponIndex)
{
    const AmmoDefinitionList* list = m_definitions.LoadedAsset();
    return list ? list->GetAmmoDefinition(ammoType, weaponClass, weaponIndex) : nullptr;
}

AmmoDefinition* Ammo::GetAmmoDefinition(AmmoType ammoType, WeaponClass weaponClass)
{
    const AmmoDefinitionList* list = m_definitions.LoadedAsset();
    return list ? list->GetAmmoDefinition(ammoType, weaponClass) : nullptr;
}

AmmoDefinition* Ammo::GetAmmoOfType(AmmoType ammoType, bool homogenizeExplosive) const
{
    // The request itself must be explosive, too: asked for a kind that is not, the search stays
    // exact even with the flag set.
    const bool anyExplosive = homogenizeExplosive && ExtensionMethods::IsAmmoExplosive(ammoType);
    for (const Definition& ammo : m_activeAmmoDefinitions)
        if (ammo && (anyExplosive ? ExtensionMethods::IsAmmoExplosive(ammo->m_type) : ammo->m_type == ammoType))
            return ammo.get();
    return nullptr;
}

// The slot order decides between several special kinds, so the weapon's own beats the skin's, and
// that beats the player's choice. With no special kind loaded this falls back to the boost slot,
// which may be empty.
AmmoDefinition* Ammo::PrimaryAmmo() const
{
    for (const Definition& ammo : m_activeAmmoDefinitions)
        if (ammo && ammo->m_type != AmmoType::STANDARD)
            return ammo.get();
    return WeaponBoostAmmo();
}

AmmoType Ammo::PrimaryAmmoType() const
{
    const AmmoDefinition* primary = PrimaryAmmo();
    return primary ? primary->m_type : AmmoType::STANDARD;
}

std::string Ammo::AmmoDefinitionName() const
{
    const AmmoDefinition* primary = PrimaryAmmo();
    return primary ? primary->Name() : std::string();
}

template <typename Value>
Value Ammo::FirstOwn(Value AmmoDefinition::* field) const
{
    // The default value of the field's type stands for "not set" and lets the next slot answer. A
    // definition therefore cannot use that value to override a later one.
    const Value none{};
    for (const Definition& ammo : m_activeAmmoDefinitions)
        if (ammo && ammo.get()->*field != none)
            return ammo.get()->*field;
    return none;
}

DismemberType Ammo::DismembermentOverride() const
{
    return FirstOwn(&AmmoDefinition::m_dismembermentOverride);
}

engine::SceneObject* Ammo::MuzzleEffect() const
{
    return FirstOwn(&AmmoDefinition::m_muzzleEffect).get();
}

engine::SceneObject* Ammo::TracerEffect() const
{
    return FirstOwn(&AmmoDefinition::m_tracerEffect).get();
}

std::string Ammo::FireSound() const
{
    return FirstOwn(&AmmoDefinition::m_fireSound);
}

std::string Ammo::ImpactSound() const
{
    return FirstOwn(&AmmoDefinition::m_impactSound);
}

// Empty slots count as 1, so factors of 1.5 and 0.8 give 1.2 and no ammunition at all gives 1.
float Ammo::Product(float AmmoDefinition::* multiplier) const
{
    float product = 1.0f;
    for (const Definition& ammo : m_activeAmmoDefinitions)
        if (ammo)
            product *= ammo.get()->*multiplier;
    return product;
}

float Ammo::GetDamageMultiplier(int targetIndex) const
{
    float multiplier = 1.0f;
    // Only the part above 1 is added: 1.5 and 1.2 make 1.7, where a product would make 1.8.
    for (const Definition& ammo : m_activeAmmoDefinitions)
        if (ammo)
            multiplier += ammo->m_damageMultiplier - 1.0f;
    const AmmoDefinition* piercing = GetAmmoOfType(AmmoType::PIERCING);
    // The first target, index 0, takes the full multiplier. With 1.7, an initial falloff of 0.2
    // and a secondary one of 0.1, index 1 gets 1.36 and index 3 gets 1.36 - 0.2 = 1.16.
    if (targetIndex != 0 && piercing)
        multiplier = multiplier * (1.0f - piercing->m_penetrationInitialFalloff) -
                     piercing->m_penetrationSecondaryFalloff * static_cast<float>(targetIndex - 1);
    // The secondary falloff is subtracted, so far targets would otherwise end up with negative
    // damage.
    return multiplier > 0.0f ? multiplier : 0.0f;
}
