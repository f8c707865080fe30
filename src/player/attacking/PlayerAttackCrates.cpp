/*
 * Turns a picked-up crate into rounds for a weapon in the list, or into a lent weapon.
 * CratePickedUp first lets a stored override replace the contents, then may share them with the
 * other weapon, and then searches the list for the named one. When it is there, AddCrate fills it
 * and UseCollectedAmmo decides whether it is drawn or reloaded. When it is not, the SwapToTemp
 * routine brings it as a temporary weapon.
 */
#include "content/weapons/AmmoDefinition.h"
#include "engine/log/Log.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "profile/SpecialAmmoHelpers.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponent.h"

#include <utility>

// What the player finds on the road.

void PlayerAttack::SetCrateContentsOverride(CrateItem item, std::string weaponName)
{
    m_crateContentsOverride = item;
    m_crateContentsOverrideWeapon = std::move(weaponName);
}

// On false, both arguments are left as they were. The first crate to accept an override uses it
// up, and an override without a weapon name keeps the crate's own weapon.
bool PlayerAttack::OverrideCrate(CrateItem& item, std::string& weaponName)
{
    if (!m_crateContentsOverride)
        return false;
    if (!IsAmmo(*m_crateContentsOverride))
    {
        engine::Log::Error("Invalid crate contents override: " + base::EnumToText(*m_crateContentsOverride) +
                           ". Must be ammo");
        return false;
    }
    item = *std::exchange(m_crateContentsOverride, std::nullopt);
    if (!m_crateContentsOverrideWeapon.empty())
        weaponName = std::exchange(m_crateContentsOverrideWeapon, {});
    return true;
}

void PlayerAttack::CratePickedUp(const CrateContents* contents, std::string_view weaponName, bool allowBonus,
                                 int ammoOverrideAmount)
{
    std::string name(weaponName);
    // With neither contents nor an amount of 0 or more there are no rounds to add, so the weapon
    // is lent even if the list holds it. An amount without contents counts as a medium ammo crate.
    if (contents || ammoOverrideAmount >= 0)
    {
        CrateItem item = contents ? contents->m_crateItem : CrateItem::AmmoMedium;
        const bool overridden = contents && OverrideCrate(item, name);
        float share = 1.0f;
        if (m_ammoToBothWeaponsOnCratePickup && allowBonus && !overridden)
            share = ShareCrate(item, name, ammoOverrideAmount);
        for (int i = PrimaryWeaponListIndex; i < WeaponCount(); ++i)
            if (WeaponAt(i)->Definition().Name() == name)
            {
                AddCrate(i, item, ammoOverrideAmount, share);
                UseCollectedAmmo(i);
                return;
            }
    }
    // Without a lender, EquipNextWeapon later goes back to the starting weapons and not to one
    // that was lent before. The fraction of 0 leaves the new weapon's rounds as they were created.
    m_lender = nullptr;
    StartRoutine(SwapToTemp(name, 0.0f));
    m_weaponSwapCooldown = m_weaponSwapCooldownLength;
    m_weaponPutAwayTimer = Utils::NoTimerRunning;
}

// Gives the other weapon its share here and returns the same share for the named one. A fraction
// of 0.5 gives both half; -1 or 1.5 lies outside the range and becomes 1, so both get the full
// amount. If the name belongs to neither weapon, nothing is shared.
float PlayerAttack::ShareCrate(CrateItem item, const std::string& weaponName, int ammoOverrideAmount)
{
    const auto isCalled = [&](const WeaponBehaviour* weapon) {
        return weapon && weapon->Definition().Name() == weaponName;
    };
    const WeaponBehaviour* other = isCalled(SecondaryWeapon()) ? PrimaryWeapon()
                                   : isCalled(PrimaryWeapon()) ? SecondaryWeapon()
                                                               : nullptr;
    if (!other)
        return 1.0f;
    const float wanted = m_ammoToBothWeaponsOnCratePickupFraction;
    const float share = wanted >= 0.0f && wanted <= 1.0f ? wanted : 1.0f;
    for (int i = PrimaryWeaponListIndex; i < WeaponCount(); ++i)
        if (WeaponAt(i)->Definition().Name() == other->Definition().Name())
        {
            AddCrate(i, item, ammoOverrideAmount, share);
            if (i != m_equippedWeaponListIndex)
                RefreshHUDSecondaryAmmo();
        }
    return share;
}

void PlayerAttack::AddCrate(int listIndex, CrateItem item, int ammoOverrideAmount, float share)
{
    WeaponBehaviour& weapon = *WeaponAt(listIndex);
    const WeaponDefinition& definition = weapon.Definition();
    if (auto* ammo = weapon.GetComponent<AmmoComponent>())
        ammo->IncrementAmmo(
            item, listIndex == m_equippedWeaponListIndex,
            m_ammoComponent->GetAmmoDefinition(SpecialAmmoHelpers::GetSelectedAmmo(definition.m_weaponIndex, true),
                                               definition.m_class),
            m_ammoComponent->GetAmmoDefinition(definition.GetSkinAmmoBoost(), definition.m_class), ammoOverrideAmount,
            share);
    weapon.OnAmmoCollected();
    if (UIHUD* display = HUD())
        display->OnAmmoCollected(listIndex == PrimaryWeaponListIndex);
}

void PlayerAttack::UseCollectedAmmo(int listIndex)
{
    WeaponBehaviour& weapon = *WeaponAt(listIndex);
    if (listIndex != m_equippedWeaponListIndex)
    {
        RefreshHUDSecondaryAmmo();
        // A weapon already in hand is not interrupted; the rounds simply wait in the other one.
        if (!IsUnarmed())
            return;
        auto* ammo = weapon.GetComponent<AmmoComponent>();
        if (ammo && !m_reloadWhenPickingUpWeaponFromUnarmed)
            ammo->ReloadFinished();
        BringOutFoundWeapon(listIndex);
    }
    else if (IsWeaponBeingPutAway() || weapon.AmmoStored() == 0)
    {
        m_playerAnimation->SetTriggers(PlayerAnimation::TRIGGER_DRAW, true);
        m_weaponPutAwayTimer = Utils::NoTimerRunning;
        weapon.Reload();
    }
}

/// Hands that are busy go on with what they do. They take up what they have rounds for once they are free.
void PlayerAttack::BringOutFoundWeapon(int listIndex)
{
    if (!HasFreeHands())
        return;
    // Compared before EquipWeapon, which passes through RememberStartingWeapon and may change the
    // remembered index.
    const bool isAnother = listIndex != m_lastEquippedStartingWeaponIndex;
    EquipWeapon(listIndex, true);
    if (isAnother)
        OnSwapWeaponStarted.Raise(listIndex);
}

void PlayerAttack::OnExternalAmmoRecieved(WeaponBehaviour& weapon)
{
    RefreshHUDWeaponSwap();
    if (IsUnarmed())
        BringOutFoundWeapon(&weapon == PrimaryWeapon() ? PrimaryWeaponListIndex : SecondaryWeaponListIndex);
}
