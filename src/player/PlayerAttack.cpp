/*
 * Answers which weapon the player holds and which one is put away. OnCreate makes the component
 * reachable through GameContext, and SetPlayerInput hands it the input. The lookups rest on
 * m_equippedWeaponListIndex: a negative value stands for m_tempWeapon, any other is a place in
 * m_weapons that WeaponAt checks. The remaining operations leave this state as it is, and those
 * with a result give null, zero or false.
 */
#include "player/PlayerAttack.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/input/PlayerInput.h"
#include "weapons/WeaponBehaviour.h"

void PlayerAttack::Describe(engine::TypeBuilder<PlayerAttack>& type)
{
    // Content refers to these settings by the strings, so a changed string loses the values stored
    // under the old one.
    type.Field("m_equippedWeaponParent", &PlayerAttack::m_equippedWeaponParent)
        .Field("m_ammoPickupPrefab", &PlayerAttack::m_ammoPickupPrefab)
        .Field("m_ammoCratePrefab", &PlayerAttack::m_ammoCratePrefab)
        .Field("m_ammoTypeOverride", &PlayerAttack::m_ammoTypeOverride)
        .Field("m_weaponSwapCooldownLength", &PlayerAttack::m_weaponSwapCooldownLength)
        .Field("m_initialFiringDelay", &PlayerAttack::m_initialFiringDelay)
        .Field("m_reloadWhenPickingUpWeaponFromUnarmed", &PlayerAttack::m_reloadWhenPickingUpWeaponFromUnarmed)
        .Field("m_attackingEnabled", &PlayerAttack::m_attackingEnabled)
        .Field("m_ammoToBothWeaponsOnCratePickup", &PlayerAttack::m_ammoToBothWeaponsOnCratePickup)
        .Field("m_ammoToBothWeaponsOnCratePickupFraction", &PlayerAttack::m_ammoToBothWeaponsOnCratePickupFraction);
}

// Defined here, where the includes make PlayerInput and WeaponBehaviour complete types; destroying
// members that refer to them may need that.
PlayerAttack::PlayerAttack() = default;
PlayerAttack::~PlayerAttack() = default;

void PlayerAttack::OnCreate()
{
    // Without a context the component still comes up, but nobody can reach it through GameContext.
    if (const auto game = GameContext::Instance())
        game->PlayerAttack = this;
}

// The leading colons name the global class, even where a member called PlayerInput would hide it.
void PlayerAttack::SetPlayerInput(::PlayerInput* input)
{
    m_playerInput = input;
}

WeaponBehaviour* PlayerAttack::WeaponAt(int listIndex) const
{
    // The range is tested before the cast, because −1 as size_t would turn into a huge index. With
    // two weapons, 0 and 1 give a weapon, while −1 and 2 give null.
    return listIndex >= 0 && listIndex < static_cast<int>(m_weapons.size()) ? m_weapons[static_cast<size_t>(listIndex)]
                                                                            : nullptr;
}

WeaponBehaviour* PlayerAttack::EquippedWeapon() const
{
    // The negative case must be caught before WeaponAt, which would answer null for it and so lose
    // the temporary weapon. Callers have to expect null either way, from an unset m_tempWeapon or
    // from an index past the end of the list.
    return m_equippedWeaponListIndex < 0 ? m_tempWeapon : WeaponAt(m_equippedWeaponListIndex);
}

WeaponBehaviour* PlayerAttack::HolsteredWeapon() const
{
    // The primary weapon counts as holstered whenever it is not the equipped one, whatever is in
    // hand instead. The secondary is the answer only while the primary is equipped.
    return PrimaryWeaponIsEquipped() ? SecondaryWeapon() : PrimaryWeapon();
}

// The player has no weapons yet.
STAND_IN void PlayerAttack::InitialiseWeaponModelCache(std::vector<std::string>) {}
STAND_IN void PlayerAttack::Init() {}
STAND_IN WeaponBehaviour* PlayerAttack::LastEquippedStartingWeapon() const
{
    return nullptr;
}
STAND_IN int PlayerAttack::AmmoCount() const
{
    // Callers get zero whatever weapon EquippedWeapon returns.
    return 0;
}
STAND_IN int PlayerAttack::AmmoStored() const
{
    return 0;
}
STAND_IN void PlayerAttack::OnZombieHit(engine::SceneObject&, const DamageInfo&) {}
STAND_IN void PlayerAttack::OnProjectileDetonated(WeaponBehaviour*, const std::vector<engine::SceneObject*>&, bool,
                                                  const DamageInfo&)
{}
STAND_IN void PlayerAttack::OnChainedHitEnd(WeaponBehaviour*) {}
STAND_IN void PlayerAttack::OnWeaponCoolDownFinished() {}
STAND_IN void PlayerAttack::OnReloadFinished() {}
STAND_IN void PlayerAttack::InterruptReload() {}
STAND_IN bool PlayerAttack::StartAiming()
{
    return false;
}
STAND_IN bool PlayerAttack::StopAiming()
{
    return false;
}
STAND_IN void PlayerAttack::ForceEquipAmmoType(AmmoType) {}
STAND_IN void PlayerAttack::RefreshHUBAmmo(WeaponBehaviour&) {}
STAND_IN void PlayerAttack::RefreshHUDSecondaryAmmo() {}
STAND_IN void PlayerAttack::RefreshHUDWeaponSwap() {}
STAND_IN void PlayerAttack::CratePickedUp(const CrateContents*, std::string_view, bool, int) {}
STAND_IN void PlayerAttack::SetCrateContentsOverride(CrateItem, std::string) {}
STAND_IN void PlayerAttack::OnExternalAmmoRecieved(WeaponBehaviour&) {}
STAND_IN void PlayerAttack::ToggleUnlimitedAmmo() {}
STAND_IN void PlayerAttack::ToggleUnlimitedClip() {}
// Neither overload, by index or by name, touches m_equippedWeaponListIndex, so EquippedWeapon
// gives the same answer before and after the call.
STAND_IN void PlayerAttack::EquipWeapon(int, bool) {}
STAND_IN void PlayerAttack::EquipWeapon(std::string_view, bool) {}
STAND_IN void PlayerAttack::SwapToSelectedWeapon(int) {}
STAND_IN void PlayerAttack::RefreshWeapon(WeaponBehaviour&) {}
STAND_IN void PlayerAttack::InitEquippedWeapon() {}
STAND_IN bool PlayerAttack::SwapWeapons()
{
    // False goes with an unchanged index, so equipped and holstered weapon keep their roles.
    return false;
}
STAND_IN void PlayerAttack::SwapToTempWeapon(int, float) {}
STAND_IN void PlayerAttack::HolsterCurrentWeapon() {}
STAND_IN void PlayerAttack::RemoveHolsteredWeapon() {}
STAND_IN void PlayerAttack::OnPutAwayWeapon() {}
STAND_IN void PlayerAttack::StoreWeaponState() {}
STAND_IN void PlayerAttack::RestoreStoredWeaponState(bool) {}
STAND_IN void PlayerAttack::SetFollowObject(engine::SceneObject*) {}
STAND_IN void PlayerAttack::DeactivateFreeAim() {}
STAND_IN void PlayerAttack::OnUpdate() {}
STAND_IN void PlayerAttack::OnLateUpdate() {}
STAND_IN void PlayerAttack::OnDestroy() {}
