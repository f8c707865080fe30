#pragma once

#include "base/Enum.h"
#include "content/weapons/AmmoType.h"
#include "engine/events/Event.h"
#include "engine/maths/Quaternion.h"
#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"
#include "weapons/crates/CrateContentChances.h"
#include "zombies/DamageInfo.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Ammo;
class FreeAimingModeNoSnapping;
class PlayerAnimation;
class PlayerInput;
class UIHUD;
class WeaponBehaviour;
class WeaponModelCache;

/// Everything that the player does with weapons. Makes those of the run from what the player chose, decides each frame
/// whether the one in hand fires, and brings out others: the second weapon, what a crate lends, bare hands.
class PlayerAttack : public engine::Component
{
    ENGINE_TYPE(PlayerAttack, engine::Component)

public:
    // Places in the list of weapons. Whoever has only a secondary weapon finds it in the first place after bare hands.
    static constexpr int UnarmedWeaponListIndex = 0;
    static constexpr int PrimaryWeaponListIndex = 1;
    static constexpr int SecondaryWeaponListIndex = 2;
    static constexpr int TemporaryWeapon = -1; // in hand, but not in the list

    enum class SwapState : int32_t
    {
        None,
        Holstering,
        Equipping,
    };
    ENUM_NAMES_IN_CLASS(SwapState, None, Holstering, Equipping)

    struct ZombieKillData
    {
        ZombieKillData(engine::SceneObject& zombie, const DamageInfo& damageInfo, bool lastBulletInClip);

        engine::Ref<engine::SceneObject> m_zombie;
        bool IsZombie; // not a barrel
        DamageInfo m_damageInfo;
        bool m_lastBulletInClip;
    };
    using Kills = std::vector<ZombieKillData>;

    // Shots
    engine::Event<bool, WeaponBehaviour*, const Kills&, bool> OnBulletFiredEvent; // held before; hit anything
    engine::Event<> OnTriggerDownEvent;
    engine::Event<> OnTriggerReleasedEvent; // the attack is over
    engine::Event<WeaponBehaviour*> OnNoAmmoTryFire;
    engine::Event<> OnAttachedGrenadeEvent;
    /// Kills by other ways than a pull of the trigger: burning, arcs, abilities.
    engine::Event<WeaponBehaviour*, const Kills&> OnZombieKilled;
    engine::Event<WeaponBehaviour*, const Kills&, bool> OnProjectileDetonatedEvent; // hit anyone
    engine::Event<> OnStartAimingEvent;
    engine::Event<> OnStopAimingEvent;

    // Reloads
    engine::Event<> OnReloadStartEvent;
    engine::Event<WeaponBehaviour*> OnReloadFinishedEvent;
    engine::Event<WeaponBehaviour*> OnReloadInterruptEvent;

    // Weapons come and go
    engine::Event<> OnWeaponsInitialised;
    engine::Event<WeaponBehaviour*, engine::SceneObject*> OnWeaponEquipEvent; // with its model
    engine::Event<WeaponBehaviour*> OnWeaponUnequipEvent;
    engine::Event<> OnPutAwayWeaponEvent;
    engine::Event<WeaponBehaviour*, Ammo*> OnInitAmmo;
    engine::Event<int> OnSwapWeaponStarted; // to which place in the list; −1: refused
    static inline engine::Event<> WeaponSwapped;
    /// Whether the player moves on, or stands still to aim freely.
    std::function<void(bool)> OnMovementStateChanged;

    PlayerAttack();
    ~PlayerAttack() override;

    /// Starts the run. The names are those of all weapons that crates of the level can hold.
    void InitialiseWeaponModelCache(std::vector<std::string> weaponNames);
    void Init();

    // Which weapons there are. Pointers hold until the run is over.

    WeaponBehaviour* EquippedWeapon() const;
    WeaponBehaviour* PrimaryWeapon() const { return WeaponAt(PrimaryWeaponListIndex); }
    WeaponBehaviour* SecondaryWeapon() const { return WeaponAt(SecondaryWeaponListIndex); }
    WeaponBehaviour* HolsteredWeapon() const;
    /// The one in hand, or the one that will be again after bare hands and what a crate lent.
    WeaponBehaviour* LastEquippedStartingWeapon() const;
    bool PrimaryWeaponIsEquipped() const { return m_equippedWeaponListIndex == PrimaryWeaponListIndex; }
    bool SecondaryWeaponIsEquipped() const { return m_equippedWeaponListIndex == SecondaryWeaponListIndex; }
    bool IsUnarmed() const { return m_equippedWeaponListIndex == UnarmedWeaponListIndex; }
    bool AnyNonSpecialWeaponEquipped() const { return m_equippedWeaponListIndex != TemporaryWeapon; }
    int AmmoCount() const;  // of the weapon in hand
    int AmmoStored() const; // of the weapon in hand

    // What the player is doing

    bool Attacking() const { return m_attackingActive; }
    bool IsSwapping() const { return Utils::IsTimerRunning(m_weaponSwapCooldown); }
    bool IsWeaponBeingPutAway() const { return Utils::IsTimerRunning(m_weaponPutAwayTimer); }
    SwapState CurrentSwapState() const { return m_swapState; }

    // What they may do

    bool AttackingEnabled() const { return m_attackingEnabled; }
    void SetAttackingEnabled(bool enabled) { m_attackingEnabled = enabled; }
    bool SwappingEnabled() const { return m_swappingEnabled; }
    void SetSwappingEnabled(bool enabled) { m_swappingEnabled = enabled; }
    ::PlayerInput* PlayerInput() const { return m_playerInput.get(); }
    void SetPlayerInput(::PlayerInput* input);
    /// Crates also fill the weapon for which they are not, by a share from 0 to 1.
    bool AmmoToBothWeaponsOnCratePickup() const { return m_ammoToBothWeaponsOnCratePickup; }
    void SetAmmoToBothWeaponsOnCratePickup(bool both) { m_ammoToBothWeaponsOnCratePickup = both; }
    float AmmoToBothWeaponsOnCratePickupFraction() const { return m_ammoToBothWeaponsOnCratePickupFraction; }
    void SetAmmoToBothWeaponsOnCratePickupFraction(float share) { m_ammoToBothWeaponsOnCratePickupFraction = share; }

    // What weapons need of the scene

    UIHUD* HUD() const; // none where nobody looks
    engine::SceneObject* EquippedWeaponParent() const { return m_equippedWeaponParent.get(); }
    engine::SceneObject* AmmoPickupPrefab() const { return m_ammoPickupPrefab.get(); }
    engine::SceneObject* AmmoCratePrefab() const { return m_ammoCratePrefab.get(); }
    ::WeaponModelCache* WeaponModelCache() const { return m_weaponModelCache.get(); }

    // Told by the weapon in hand and by what it fires

    /// Whoever dies of the hit is told of at once, unless somebody gathers the kills.
    void OnZombieHit(engine::SceneObject& zombie, const DamageInfo& damageInfo);
    /// Runs an attack that kills several together. Whoever calls this tells of them.
    [[nodiscard]] Kills GatherKills(const std::function<void()>& attack);
    void OnProjectileDetonated(WeaponBehaviour* weapon, const std::vector<engine::Ref<engine::SceneObject>>& killed,
                               bool hitAnyone, const DamageInfo& damageInfo);
    void OnZombieKilledByWeapon(WeaponBehaviour* weapon, const Kills& kills) { OnZombieKilled.Raise(weapon, kills); }
    void OnWeaponCoolDownFinished();
    void OnReloadStart() { OnReloadStartEvent.Raise(); }
    void OnReloadFinished();
    /// Tells those who listen; the weapon's timer is the caller's.
    void InterruptReload();
    void FireAttachedGrenade() { OnAttachedGrenadeEvent.Raise(); }

    // Aiming down the sights. False when the weapon cannot now.

    bool StartAiming();
    bool StopAiming();

    // Ammunition

    /// Loads the weapon in hand with it, in place of what the player selected, until a weapon is taken again.
    void ForceEquipAmmoType(AmmoType ammoType);
    /// After its own special ammunition changed.
    void RefreshHUBAmmo(WeaponBehaviour& weapon);
    void RefreshHUDSecondaryAmmo();
    void RefreshHUDWeaponSwap();
    /// A crate, or ammunition that lay on the road (without contents, then with its amount; −1 for none).
    void CratePickedUp(const CrateContents* contents, std::string_view weaponName, bool allowBonus,
                       int ammoOverrideAmount = -1);
    /// For the next crate: this ammunition, and for this weapon unless the name is empty.
    void SetCrateContentsOverride(CrateItem item, std::string weaponName);
    void OnExternalAmmoRecieved(WeaponBehaviour& weapon);
    void ToggleUnlimitedAmmo(); // for trying out
    void ToggleUnlimitedClip();

    // Other weapons

    void EquipWeapon(int listIndex, bool playStartAnimation);
    /// Anything but bare hands is lent until something else is taken.
    void EquipWeapon(std::string_view weaponName, bool playStartingAnimation);
    /// As EquipWeapon, when nothing is in hand.
    void SwapToSelectedWeapon(int listIndex);
    /// Its components changed.
    void RefreshWeapon(WeaponBehaviour& weapon);
    /// Sets up the weapon in hand again, as when it was taken.
    void InitEquippedWeapon();
    /// To the other weapon. False when there is none, or none that can be used.
    bool SwapWeapons();
    void SwapToTempWeapon(int weaponIndex, float ammoFraction);
    void HolsterCurrentWeapon();
    void RemoveHolsteredWeapon();
    /// The weapon in hand is done for; the next one comes by itself.
    void OnPutAwayWeapon();

    /// Around sections in which players cannot use their weapons.
    void StoreWeaponState();
    void RestoreStoredWeaponState(bool preventAnimations = false);

    // Aiming freely, at a mounted gun or from a vehicle

    FreeAimingModeNoSnapping* FreeAim() const { return m_freeAim.get(); } // none where the player cannot
    /// The weapon in hand turns as this does, until another is taken.
    void SetFollowObject(engine::SceneObject& object);
    /// Before the weapon is taken: a cone of so many degrees, for as long as the ride lasts.
    void ActivateVehicleFreeAim(float aimAngle);
    /// Brings back the stored weapon, and the player runs on.
    void DeactivateFreeAim();

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    static constexpr float LongestWaitForAnimation = 1.0f; // seconds from the trigger to the shot

    static constexpr bool IsStartingWeapon(int listIndex)
    {
        return listIndex == PrimaryWeaponListIndex || listIndex == SecondaryWeaponListIndex;
    }
    static bool IsEndgame();
    int WeaponCount() const { return static_cast<int>(m_weapons.size()); }
    WeaponBehaviour* WeaponAt(int listIndex) const; // none outside the list

    // The weapons that players bring
    void CreateStartingWeapons();
    static std::string WeaponInSlot(int slot);
    void InitPlayerSelectedWeapon(int slot);
    WeaponBehaviour* CreateWeapon(std::string_view name, int slot);
    void AddToList(WeaponBehaviour* weapon);
    void GiveStartingAmmo(const WeaponBehaviour& weapon) const;
    void LoadOwnAmmo(const WeaponBehaviour& weapon) const;
    void InitAmmo(WeaponBehaviour& weapon);
    void ShowAmmoType(const WeaponBehaviour& weapon, int slot, AmmoType selected) const;

    // Shots
    void EndInitialAttackingDelay() { m_initialAttackDelay = false; }
    void TurnWithFollowObject(const WeaponBehaviour& weapon);
    void UpdateAttack(WeaponBehaviour& weapon);
    void EndAttack();
    void OnShotFiredAnimKey();
    void OnWeaponNoAmmoTryFire(bool triggerHeld);
    void OnStartGrenadeThrow(float throwTime);
    void OnGrenadeReleased();

    // In and out of the hand
    /// Not while the player climbs, struggles, or acts in a scene.
    bool HasFreeHands() const;
    void UnequipWeapon();
    void EquipTempWeapon(std::string_view weaponName, float ammoFraction, bool playStartingAnimation);
    void TakeTempWeapon(WeaponBehaviour& weapon, bool playStartingAnimation);
    void KeepTempWeapon(WeaponBehaviour& weapon);
    void RefillTempWeapon();
    void RememberStartingWeapon();
    void ListenToAnimations(const WeaponBehaviour& weapon, bool listen);
    void ListenForMissingAmmo(WeaponBehaviour& weapon);
    void EquipNextWeapon();
    bool TakeLenderBack();        // false when there is none, or nothing left to do with it
    bool TryEquip(int listIndex); // false for weapons that are of no use now
    bool TryEquipAny();

    engine::Routine Swap(int target);
    engine::Routine SwapToTemp(std::string weaponName, float ammoFraction);
    engine::Routine Holster();
    engine::Routine Draw(int target);
    /// Lets the weapon's movement take half a swap. Tells how long it takes: no time where there is none.
    float FitToSwap(const WeaponBehaviour& weapon, std::string_view clipEnding);

    // Crates
    bool OverrideCrate(CrateItem& item, std::string& weaponName);
    /// Gives the other weapon its share, and tells what share each gets.
    float ShareCrate(CrateItem item, const std::string& weaponName, int ammoOverrideAmount);
    void AddCrate(int listIndex, CrateItem item, int ammoOverrideAmount, float share);
    void UseCollectedAmmo(int listIndex);
    void BringOutFoundWeapon(int listIndex);

    // Wired by the rig
    engine::Ref<engine::SceneObject> m_equippedWeaponParent; // the weapon in hand hangs here
    engine::Ref<engine::SceneObject> m_ammoPickupPrefab;
    engine::Ref<engine::SceneObject> m_ammoCratePrefab;
    engine::Ref<Ammo> m_ammoComponent; // what the weapon in hand is loaded with
    engine::Ref<FreeAimingModeNoSnapping> m_freeAim;

    AmmoType m_ammoTypeOverride = AmmoType::STANDARD; // anything else is forced on every weapon
    float m_weaponSwapCooldownLength = 1.0f;          // seconds for the whole swap
    float m_initialFiringDelay = 1.0f;                // seconds
    bool m_reloadWhenPickingUpWeaponFromUnarmed = true;
    bool m_ammoToBothWeaponsOnCratePickup = false;
    float m_ammoToBothWeaponsOnCratePickupFraction = 1.0f;

    // Weapons
    engine::Ref<PlayerAnimation> m_playerAnimation;
    std::vector<std::unique_ptr<WeaponBehaviour>> m_runWeapons; // also those that are gone: shots in flight name them
    std::vector<WeaponBehaviour*> m_weapons;                    // see the places above
    WeaponBehaviour* m_weaponInHand = nullptr;                  // none while the player swaps
    int m_equippedWeaponListIndex = -1;
    int m_lastEquippedStartingWeaponIndex = -1;
    WeaponBehaviour* m_tempWeapon = nullptr;
    WeaponBehaviour* m_lender = nullptr; // itself only lent; it brought out the one in hand, and comes back after it
    std::string m_pendingweapon;         // waits until the hands are free
    std::unique_ptr<::WeaponModelCache> m_weaponModelCache;
    int m_oldWeaponListIndex = -1;
    WeaponBehaviour* m_oldWeapon = nullptr; // a lent one that is stored
    engine::Ref<engine::SceneObject> m_followObject;
    engine::Quaternion m_followOrientation;

    // Shots
    engine::Ref<::PlayerInput> m_playerInput;
    bool m_attackingEnabled = true;
    bool m_initialAttackDelay = true;
    bool m_attacking = false;       // the player fires in this frame
    bool m_attackingActive = false; // and has since the trigger went down
    float m_waitingForWeaponFireTimer = Utils::NoTimerRunning;
    Kills* m_gatheredKills = nullptr; // of the attack that runs
    bool m_zombieHitThisBullet = false;

    // Swaps
    bool m_swappingEnabled = true;
    bool m_swapping = false; // asked for in the last frame
    SwapState m_swapState = SwapState::None;
    float m_weaponSwapCooldown = Utils::NoTimerRunning;
    float m_weaponPutAwayTimer = Utils::NoTimerRunning;

    std::optional<CrateItem> m_crateContentsOverride;
    std::string m_crateContentsOverrideWeapon;
};
