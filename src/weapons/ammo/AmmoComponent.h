#pragma once

#include "weapons/WeaponComponent.h"
#include "weapons/crates/CrateContentChances.h"

class AmmoDefinition;
struct AmmoData;

/// The rounds of a weapon: some in its clip, ready to fire, the rest in reserve. What kinds of clip there are is up to
/// the derived classes.
class AmmoComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(AmmoComponent, WeaponComponent)

public:
    // The clip

    virtual int AmmoCount() const { return 0; }
    virtual void SetAmmoCount(int) {}
    /// Where rounds are spent bit by bit.
    virtual float AmmoExcact() const { return static_cast<float>(AmmoCount()); }
    virtual void SetAmmoExcact(float ammo) { SetAmmoCount(static_cast<int>(ammo)); }
    int AmmoPerClip() const;
    /// What the next reload can load.
    int AmmoInNextClip() const;

    // The reserve

    int AmmoStored() const { return m_ammoStored; }
    void SetAmmoStored(int ammo) { m_ammoStored = ammo; }
    int ModifiedMaxStoredAmmo() const { return m_modifiedMaxAmmo - AmmoPerClip(); }

    // Both

    int ModifiedMaxAmmo() const { return m_modifiedMaxAmmo; } // with what special ammunition adds
    int MaxAmmo() const;
    int AmmoUsagePerShot() const;
    void SetAmmoUsagePerShot(int ammo) { m_ammoUsageOverride = ammo; } // −1: as the weapon's data says
    int OldAmmo() const { return m_oldAmmo; }
    bool OutOfAmmo() const;
    /// So little is in the clip that the display warns.
    bool IsLow() const;

    /// Mounted weapons never run dry.
    bool UnlimitedAmmo() const;
    bool UnlimitedClip() const;

    /// In place of what the weapon's level starts with.
    void StartWithOneClip() { m_startsWithOneClip = true; }
    bool StartsWithOneClip() const { return m_startsWithOneClip; }
    void RefillAmmo();
    /// Never more than fits; a negative amount takes rounds away.
    void IncrementAmmo(int amount, bool refreshHUD, bool stored);
    /// What a crate holds goes to the reserve. `ammoAmountOverride` of 1 or more is the amount itself; the definitions,
    /// which may be missing, change what crates give.
    void IncrementAmmo(CrateItem crateContents, bool refreshHud, const AmmoDefinition* equippedAmmo,
                       const AmmoDefinition* additionalAmmo, int ammoAmountOverride = -1, float fraction = 1.0f);
    /// Into the reserve; without a limit, if wanted.
    void ReceiveAmmo(int ammoAmount, bool ignoreMax);

    void RefreshAmmoUI() { RefreshHUDAmmo(); }
    virtual void RefreshHUDAmmo();
    /// Goes on with the rounds of another component.
    virtual void UpdateFromComponent(const AmmoComponent&) {}

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void OnSetAmmo() override { FitToAmmunition(); }
    void ReloadFinished() override;
    bool CanAimWeapon(bool triggerHeld) override { return CanTriggerWeapon(triggerHeld); }
    bool FinishedWithWeapon() override { return OutOfAmmo(); }
    bool CanSwapToWeapon() override { return !OutOfAmmo(); }
    bool CanThrowGrenade() override;
    void OnAmmoCollected() override;
    void OnStoreWeaponState() override;
    void OnRestoreStoredWeaponState() override;

protected:
    AmmoComponent() = default;

    void OnLateUpdate() override;
    const AmmoData& Data() const;
    int RoomInReserve() const { return m_modifiedMaxAmmo - AmmoCount(); }

    int m_ammoStored = 0;
    int m_modifiedMaxAmmo = 0;

private:
    int CapacityWithAmmunition() const;
    /// A weapon is built while the ammunition of another one is loaded.
    void FitToAmmunition();

    bool m_startsWithOneClip = false;
    int m_ammoUsageOverride = -1;
    int m_oldAmmo = 0; // while the player has another weapon that they cannot keep
    int m_oldAmmoStored = 0;
};
