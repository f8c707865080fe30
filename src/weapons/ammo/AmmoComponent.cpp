/*
 * Keeps the books for a weapon's clip and reserve, whatever form the clip takes in a derived
 * class. Nearly all limits derive from m_modifiedMaxAmmo, the capacity under the loaded
 * ammunition, which is set in Init and corrected by FitToAmmunition on equipping and on a change
 * of ammunition. Crates and pickups feed the reserve, reloads move rounds from there to the clip,
 * and the late update tops both up under the unlimited modes. The clip is reached only through
 * AmmoCount and SetAmmoCount.
 */
#include "weapons/ammo/AmmoComponent.h"

#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoData.h"

#include <algorithm>
#include <cmath>

namespace
{

struct CrateShare
{
    float AmmoDefinition::* multiplier;
    int AmmoData::* amount;
};

const CrateShare* ShareOf(CrateItem item)
{
    // Indexed by the value of the crate item, so the rows must stay in the order of the ammo
    // items: small, medium, large.
    static constexpr CrateShare Shares[] = {
        {&AmmoDefinition::m_smallAmmoCrateMultiplier, &AmmoData::m_crateAmountSmall},
        {&AmmoDefinition::m_mediumAmmoCrateMultiplier, &AmmoData::m_crateAmountMedium},
        {&AmmoDefinition::m_largeAmmoCrateMultiplier, &AmmoData::m_crateAmountLarge},
    };
    return IsAmmo(item) ? &Shares[static_cast<size_t>(item)] : nullptr;
}

int AmountInCrate(CrateItem item, const AmmoData& data, const AmmoDefinition* equippedAmmo,
                  const AmmoDefinition* additionalAmmo, float fraction)
{
    const CrateShare* share = ShareOf(item);
    if (!share)
        return 0;
    // A missing definition counts as 1. The product is rounded up once, at the end: 5 rounds at
    // 1.5 and a fraction of 0.5 are 3.75, which gives 4.
    const auto multiplier = [share](const AmmoDefinition* ammo) { return ammo ? ammo->*share->multiplier : 1.0f; };
    return static_cast<int>(std::ceil(multiplier(equippedAmmo) * static_cast<float>(data.*share->amount) *
                                      multiplier(additionalAmmo) * fraction));
}

/// No crate leaves rounds that are too few for a shot. Weapons that spend nothing find nothing.
int WholeShots(int amount, int usagePerShot)
{
    // A usage of 0 would divide by zero; taking the whole amount as remainder makes the result 0
    // instead. Otherwise the amount is rounded up to full shots: 10 rounds at 4 per shot become
    // 12.
    const int remainder = usagePerShot == 0 ? amount : amount % usagePerShot;
    return remainder > 0 ? amount + usagePerShot - remainder : amount;
}

} // namespace

const AmmoData& AmmoComponent::Data() const
{
    return DataAs<AmmoData>();
}

void AmmoComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    if (!data)
        return;
    Super::Init(weapon, data);
    // The capacity comes first because RefillAmmo measures clip and reserve by it. Storing the
    // state last means that a restore before any other store brings back the full weapon.
    m_modifiedMaxAmmo = CapacityWithAmmunition();
    RefillAmmo();
    OnStoreWeaponState();
}

int AmmoComponent::CapacityWithAmmunition() const
{
    return static_cast<int>(std::ceil(m_weapon->Ammo->AmmoCapacityMultiplier() * static_cast<float>(MaxAmmo())));
}

void AmmoComponent::FitToAmmunition()
{
    // An unchanged capacity returns early, so equipping does not touch the rounds.
    if (!m_weapon || m_modifiedMaxAmmo == CapacityWithAmmunition())
        return;
    m_modifiedMaxAmmo = CapacityWithAmmunition();
    SetAmmoCount(std::min(AmmoCount(), AmmoPerClip()));
    // The room depends on the clip, which must be cut first. If the capacity drops from 60 to 40
    // with 10 in the clip and 50 in reserve, 30 stay in reserve. A larger capacity adds no rounds.
    // The lower bound of 0 matters when the clip alone exceeds the capacity.
    m_ammoStored = std::min(m_ammoStored, std::max(RoomInReserve(), 0));
}

int AmmoComponent::AmmoPerClip() const
{
    // With -1 the clip holds the whole capacity, which leaves no regular reserve. Any other value
    // only selects the clip size of the weapon's level and is not used itself.
    return Data().m_ammoPerClip == -1 ? m_modifiedMaxAmmo : m_weapon->LevelDefinition().AmmoPerClip();
}

int AmmoComponent::AmmoInNextClip() const
{
    return std::min(m_ammoStored, AmmoPerClip());
}

int AmmoComponent::MaxAmmo() const
{
    return Data().m_maxAmmo;
}

int AmmoComponent::AmmoUsagePerShot() const
{
    return m_ammoUsageOverride != -1 ? m_ammoUsageOverride : Data().m_ammoUsagePerShot;
}

bool AmmoComponent::OutOfAmmo() const
{
    return !m_weapon->UnlimitedAmmoBonus() && AmmoCount() <= 0 && m_ammoStored < 1;
}

bool AmmoComponent::IsLow() const
{
    return m_weapon->Definition().m_ammoFlashAmount >= AmmoCount();
}

bool AmmoComponent::UnlimitedAmmo() const
{
    const PlayerInput* input = m_weapon->PlayerAttack->PlayerInput();
    return m_weapon->Definition().IsMounted() || (input && input->UnlimitedAmmo);
}

bool AmmoComponent::UnlimitedClip() const
{
    const PlayerInput* input = m_weapon->PlayerAttack->PlayerInput();
    return m_weapon->Definition().IsMounted() || (input && input->UnlimitedClip);
}

void AmmoComponent::RefillAmmo()
{
    SetAmmoCount(AmmoPerClip());
    m_ammoStored = 0;
    IncrementAmmo(ModifiedMaxStoredAmmo(), false, true);
}

void AmmoComponent::IncrementAmmo(int amount, bool refreshHUD, bool stored)
{
    // The limit covers both stores together, so an emptier clip leaves more room here: with a
    // capacity of 40 and 4 in the clip, the reserve may reach 36.
    if (stored)
        m_ammoStored = std::min(RoomInReserve(), m_ammoStored + amount);
    else
        SetAmmoCount(std::min(AmmoPerClip(), AmmoCount() + amount));
    if (refreshHUD)
        RefreshHUDAmmo();
}

void AmmoComponent::IncrementAmmo(CrateItem crateContents, bool refreshHud, const AmmoDefinition* equippedAmmo,
                                  const AmmoDefinition* additionalAmmo, int ammoAmountOverride, float fraction)
{
    const int amount = ammoAmountOverride >= 1
                           ? ammoAmountOverride
                           : AmountInCrate(crateContents, Data(), equippedAmmo, additionalAmmo, fraction);
    // An overriding amount is rounded to full shots as well. The usage comes from the weapon's
    // data, not from SetAmmoUsagePerShot.
    IncrementAmmo(WholeShots(amount, Data().m_ammoUsagePerShot), refreshHud, true);
}

void AmmoComponent::ReceiveAmmo(int ammoAmount, bool ignoreMax)
{
    if (!ignoreMax)
    {
        // This limit is the base maximum plus one clip, without the ammunition's capacity
        // multiplier. With a maximum of 40, clips of 10, 4 in the clip and 30 in reserve, 16 more
        // fit.
        ammoAmount = std::min(ammoAmount, MaxAmmo() + AmmoPerClip() - AmmoCount() - m_ammoStored);
        if (ammoAmount == 0)
            return;
    }
    m_ammoStored += ammoAmount;
    RefreshHUDAmmo();
}

void AmmoComponent::RefreshHUDAmmo()
{
    UIHUD* hud = m_weapon->PlayerAttack->HUD();
    if (!hud)
        return;
    // Under unlimited ammo the reserve is reset every frame, so the display gets the regular room
    // beside the clip instead.
    const int shownReserve = UnlimitedAmmo() ? RoomInReserve() : m_ammoStored;
    hud->SetAmmo(AmmoCount(), shownReserve, m_modifiedMaxAmmo, m_weapon->WeaponSlotIndex(), IsLow());
}

void AmmoComponent::OnEquip()
{
    FitToAmmunition();
    RefreshHUDAmmo();
}

void AmmoComponent::ReloadFinished()
{
    if (m_weapon->UnlimitedAmmoBonus())
        SetAmmoCount(AmmoPerClip());
    else
    {
        // The clip is overwritten, not topped up: 20 in reserve and clips of 10 end as 10 and 10,
        // whatever the clip held. The reserve is charged afterwards because it reads the new
        // count.
        SetAmmoCount(AmmoInNextClip());
        m_ammoStored -= AmmoCount();
    }
    RefreshHUDAmmo();
    OnStoreWeaponState();
}

bool AmmoComponent::CanThrowGrenade()
{
    return !m_weapon->Reloading();
}

void AmmoComponent::OnAmmoCollected()
{
    // Only an empty weapon in hand reloads by itself; one that is put away just keeps the new
    // rounds in reserve.
    if (!m_weapon->Reloading() && AmmoCount() == 0 && m_weapon->PlayerAttack->EquippedWeapon() == m_weapon.get())
        m_weapon->Reload();
}

void AmmoComponent::OnStoreWeaponState()
{
    m_oldAmmo = AmmoCount();
    m_oldAmmoStored = m_ammoStored;
}

void AmmoComponent::OnRestoreStoredWeaponState()
{
    SetAmmoCount(m_oldAmmo);
    m_ammoStored = m_oldAmmoStored;
    RefreshHUDAmmo();
}

void AmmoComponent::OnLateUpdate()
{
    if (!m_weapon)
        return;
    if (UnlimitedAmmo())
    {
        // Done before the clip is topped up, so that the clip can draw on the fresh reserve in the
        // same frame.
        m_ammoStored = m_weapon->LevelDefinition().AmmoMax();
        RefreshHUDAmmo();
    }
    if (UnlimitedClip() && AmmoCount() < AmmoPerClip())
    {
        // An unlimited clip still draws on the reserve: 7 of 10 in the clip and 2 in reserve
        // become 9 and 0.
        const int moved = std::min(AmmoPerClip() - AmmoCount(), m_ammoStored);
        SetAmmoCount(AmmoCount() + moved);
        m_ammoStored -= moved;
        RefreshHUDAmmo();
    }
}
