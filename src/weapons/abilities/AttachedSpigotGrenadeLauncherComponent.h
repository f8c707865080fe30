#pragma once

#include "weapons/abilities/AttachedGrenadeLauncherComponent.h"
#include "zombies/ZombieDamage.h"

class AnimationEventRegistor;
class DualMuzzleFlashComponent;
class ScreenShakeBombletExplosionComponent;

/// A grenade that is put on the muzzle, and leaves in place of the next bullet. A second press takes it off again.
///
/// The weapon cannot fire while the hands are at it: their clips have to end with one of the calls below. The model
/// knows the events "ShowGrenade" and "HideGrenade".
class AttachedSpigotGrenadeLauncherComponent : public AttachedGrenadeLauncherComponent
{
    ENGINE_TYPE(AttachedSpigotGrenadeLauncherComponent, AttachedGrenadeLauncherComponent)

public:
    const std::string& SecondaryIconID() const { return m_hudSecondaryIconID; }
    void SetGrenadeLoad(bool loaded);
    void ToggleGrenadeLoaded() { SetGrenadeLoad(!grenadeMode); }
    void RefreshHudIcon();

    // Called by clips
    void RefreshHudFromAnimator() { RefreshHudIcon(); }
    void RefreshRifleFireFromAnimator();

    void TriggerSecondaryFire() override;
    using Super::RefreshHUD;
    void RefreshHUD(bool active) override;
    void OnEquip() override;
    void ReloadStart() override { HideIcon(); }
    void ReloadFinished() override { ShowAvailability(); }
    bool CanTriggerWeapon(bool) override { return !grenadeModeTransitioning; }
    bool OnPotentialTargetsSelected(WeaponTargets& selected, const WeaponTargets& possible) override;
    void OnAmmoCollected() override;
    bool OverrideWeaponAction() override;

protected:
    void OnCreate() override;

private:
    void AttachOrRemoveGrenade();
    void FireGrenade();
    void PlayModelEvent(std::string id) const;
    void TriggerScreenShake(const WeaponTargets& killed, ZombieDamage::DamageSource source, WeaponBehaviour* weapon);

    std::string m_hudSecondaryIconID; // while the grenade is on
    engine::Ref<DualMuzzleFlashComponent> m_specialMuzzleFlash;
    engine::Ref<ScreenShakeBombletExplosionComponent> m_shakeBombletExplosion;

    engine::Ref<AnimationEventRegistor> m_eventRegistor;
    bool grenadeMode = false;              // it is on
    bool grenadeModeTransitioning = false; // the hands put it on, or take it off
};
