#pragma once

#include "weapons/WeaponComponent.h"

#include <string>

class UIHUD;
class WeaponFireModeUIDefinition;

/// What a weapon can do besides firing, with a button of its own. Only the first one of a weapon is reached by that
/// button. While it is available, the weapon stays in hand and can be taken, however empty it is.
///
/// As it is, it holds one charge, and any ammunition that the weapon finds brings that back.
class SecondaryFireComponent : public WeaponComponent
{
    ENGINE_TYPE(SecondaryFireComponent, WeaponComponent)

public:
    static constexpr float NoDuration = -1.0f;

    const std::string& IconID() const { return m_hudIconID; }
    /// Seconds that it lasts once it is triggered.
    virtual float Duration() const { return NoDuration; }
    virtual bool SecondaryFireAvailable();
    /// Whoever calls asked whether it is available.
    virtual void TriggerSecondaryFire();

    /// Shows or hides what players press, and the switch between firing modes.
    virtual void RefreshHUD(bool active) { RefreshHUD(active, false); }
    virtual void RefreshHUD(bool active, bool inputOnly);

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    bool FinishedWithWeapon() override { return !SecondaryFireAvailable(); }
    bool CanSwapToWeapon() override { return SecondaryFireAvailable(); }
    void OnUnequip() override;
    void OnAmmoCollected() override;

protected:
    static UIHUD* HUD(); // none where nobody looks
    bool IsInHand() const;
    void ShowAvailability() { RefreshHUD(SecondaryFireAvailable()); }

    // For the kinds that are shown as an icon

    /// What players press, and the icon on it while the ability is available.
    void RefreshIcon(bool active);
    static void EnableIcon(bool enabled);
    void HideIcon();
    void ShowCharges(int count, bool visible) const;
    void AnimatePress() const;
    void AnimatePickup() const;

    // For those that are shown as a switch between two modes

    /// Takes the place of the icon.
    static void DressModeSwitch(const WeaponFireModeUIDefinition* look, bool secondaryMode);
    static void ShowMode(bool secondaryMode);
    /// Tells the arms and the weapon's model.
    static void PoseForMode(bool secondaryMode);

    /// Takes rounds from the clip, or all that are in it. The charge is then whether the weapon has any left.
    void SpendRounds(int count, bool wholeClip);
    bool HasRounds() const;
    /// Whatever the arms are doing.
    static void PlaySpecialAttack();

    std::string m_hudIconID;
    bool m_abilityActive = false; // it is charged
};
