/*
 * Shows the count of each special ammo type, for one weapon class or for all carried classes
 * together. The chosen class is the only state, and NONE stands for all of them. Choosing a class
 * rewrites every label through CountOf. The maximum and zero commands go through FillUpTo, which
 * asks for single steps class by class and then refreshes the labels.
 */
#include "devtools/pages/AmmoBoostPageDebug.h"

#include "devtools/menu/DebugTexts.h"
#include "engine/types/TypeBuilder.h"
#include "profile/SpecialAmmoHelpers.h"

namespace
{

// Nobody carries mounted guns.
constexpr std::array CarriedClasses = {
    WeaponClass::ASSAULT_RIFLE, WeaponClass::PISTOL,  WeaponClass::SHOTGUN, WeaponClass::SMG,
    WeaponClass::RIFLE,         WeaponClass::SPECIAL, WeaponClass::BOW};

} // namespace

void AmmoBoostPageDebug::Describe(engine::TypeBuilder<AmmoBoostPageDebug>& type)
{
    type.Field("m_currentCountTextFields", &AmmoBoostPageDebug::m_currentCountTextFields)
        .Method("OnWeaponClassChange", &AmmoBoostPageDebug::OnWeaponClassChange)
        .Method("SetSpecialAmmoMax", &AmmoBoostPageDebug::SetSpecialAmmoMax)
        .Method("SetSpecialAmmoZero", &AmmoBoostPageDebug::SetSpecialAmmoZero)
        .Method("PlusSpecialAmmo", &AmmoBoostPageDebug::PlusSpecialAmmo)
        .Method("MinusSpecialAmmo", &AmmoBoostPageDebug::MinusSpecialAmmo)
        .Method("IncrementSpecialAmmo", &AmmoBoostPageDebug::IncrementSpecialAmmo);
}

void AmmoBoostPageDebug::OnWeaponClassChange(int newClass)
{
    m_currentSpecialAmmoWeaponClass = static_cast<WeaponClass>(newClass);
    RefreshUI();
}

void AmmoBoostPageDebug::RefreshUI()
{
    // Label i belongs to type i. More labels than types would make at() throw.
    for (size_t i = 0; i < m_currentCountTextFields.size(); ++i)
        DebugTexts::Show(m_currentCountTextFields[i],
                         StringUtils::Format("Current: {0}", CountOf(m_correspondingAmmoTypes.at(i))));
}

/// Shotguns have explosive rounds of their own.
bool AmmoBoostPageDebug::Takes(WeaponClass weaponClass, AmmoType ammo)
{
    // Each class refuses exactly one of the two explosive types and takes every other type.
    return ammo != (weaponClass == WeaponClass::SHOTGUN ? AmmoType::EXPLOSIVE : AmmoType::EXPLOSIVE_SHOTGUN);
}

int AmmoBoostPageDebug::CountOf(AmmoType ammo) const
{
    // A single class is asked directly, without the test in Takes.
    if (m_currentSpecialAmmoWeaponClass != WeaponClass::NONE)
        return SpecialAmmoHelpers::GetAmmoCount(m_currentSpecialAmmoWeaponClass, ammo);
    int total = 0;
    // EXPLOSIVE_SHOTGUN is thus counted for one class only, and EXPLOSIVE for the other six.
    for (const WeaponClass weaponClass : CarriedClasses)
        if (Takes(weaponClass, ammo))
            total += SpecialAmmoHelpers::GetAmmoCount(weaponClass, ammo);
    return total;
}

void AmmoBoostPageDebug::FillUpTo(int count, AmmoType ammo)
{
    if (m_currentSpecialAmmoWeaponClass != WeaponClass::NONE)
        return;
    for (const WeaponClass weaponClass : CarriedClasses)
    {
        if (!Takes(weaponClass, ammo))
            continue;
        const int present = SpecialAmmoHelpers::GetAmmoCount(weaponClass, ammo);
        // Zero asks for everything to be removed, while any other count only adds. With 2 present,
        // a count of 5 gives 3 and a count of 0 gives -2. With 7 present, a count of 5 gives 0 and
        // nothing is taken away.
        const int missing = count == 0 ? -present : std::max(count - present, 0);
        // The number of steps is fixed beforehand, so the loop ends even if the calls leave the
        // count as it was.
        for (int unit = 0; unit < std::abs(missing); ++unit)
            SpecialAmmoHelpers::IncrementAmmoCount(weaponClass, ammo, missing > 0 ? 1 : -1, IncrementContext::Debug);
    }
    RefreshUI();
}
