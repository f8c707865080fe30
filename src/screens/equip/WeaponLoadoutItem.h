#pragma once

#include "screens/armory/weapons/WeaponLevelUI.h"
#include "screens/events/EventBonusUIBadge.h"
#include "weapons/WeaponQueries.h"

namespace engine
{
class Animator;
class Button;
} // namespace engine
class LabelledObjectEnabler;
class PreRunEquipScreen;
class UIStateRules;

/// One of the weapon slots of a run: what it takes, and what it holds, with that weapon's level and ammunition.
class WeaponLoadoutItem : public engine::Component
{
    ENGINE_TYPE(WeaponLoadoutItem, engine::Component)

public:
    static constexpr int NoWeapon = -1;

    /// What the stage says of the slot.
    struct Rules
    {
        bool SlotDisabled = false; // also when nothing can go in
        bool CanEquipAnyWeapon = false;
        ::WeaponClass WeaponClass = ::WeaponClass::NONE; // the only one that it takes
        bool SlotIsPlayersChoice = false;
        bool SlotIsForceEquip = false; // by an event
        bool SlotNamesWeapon = false;  // the level brings it, whether the player owns it or not
    };
    struct EquippedWeaponUI
    {
        ENGINE_RECORD(EquippedWeaponUI)

        engine::Ref<engine::SceneObject> Node;
        engine::Ref<engine::Graphic> WeaponNameText;
        WeaponLevelUI WeaponLevelUi;
        engine::Ref<engine::SpriteImage> WeaponImage;
        EventBonusUIBadge EventBonusBadge;
    };
    struct UnequippedWeaponUI
    {
        ENGINE_RECORD(UnequippedWeaponUI)

        engine::Ref<engine::SceneObject> Node;
        engine::Ref<engine::Graphic> WeaponNameText;
        engine::Ref<engine::Graphic> WeaponLevelText; // may be missing, like the last two
        engine::Ref<engine::SpriteImage> WeaponImage;
        engine::Ref<engine::Graphic> EventText;
        engine::Ref<LabelledObjectEnabler> EventLogo;
    };

    int WeaponSlotIndex() const { return m_weaponSlotIndex; }
    /// A place in the screen's list of weapons, not a weapon's index; negative while it is empty.
    int CurrentWeaponIndexIndex() const { return m_currentWeaponIndex; }
    void SetCurrentWeapon(int position);
    /// None while it is empty.
    ::WeaponDefinition* WeaponDefinition() const;
    bool IsWeaponAllowed(const ::WeaponDefinition& weapon) const;

    /// Disables a slot whose weapon the player lacks, or for which they have none.
    void RefreshUI();
    void ApplySelectionHighlightUI(bool selected) const;
    /// With the place that it takes on the screen.
    bool IsShown() const { return GetObject()->Parent()->ActiveSelf(); }
    void SetShown(bool shown) const { GetObject()->Parent()->SetActive(shown); }

    Rules m_rules;

private:
    void OnClick();
    void OnHeld();
    void AmmoOnClick();

    void HideViews() const;
    void Disable();
    void ShowWeapon(const ::WeaponDefinition& weapon);
    int GetForcedWeaponLevel(const ::WeaponDefinition& weapon, int current) const;
    void RefreshUnequippedWeaponUI(const UnequippedWeaponUI& view);
    static void ShowEvent(const UnequippedWeaponUI& view);
    bool CanEquipSomethingInSlot() const;
    void RefreshAmmoUI() const;

    int m_weaponSlotIndex = 0;
    engine::Ref<engine::Button> m_button;
    engine::Ref<engine::SceneObject> m_slotDisabledNode;
    engine::Ref<engine::SceneObject> m_laterNode; // what an empty slot shows until its turn comes
    EquippedWeaponUI m_equippedWeaponUi;
    UnequippedWeaponUI m_unequippedWeaponUi;
    // Each of these three may be missing.
    UnequippedWeaponUI m_unequippedWeaponUiEvent;
    EquippedWeaponUI m_forceEquippedWeaponUi;
    EquippedWeaponUI m_trialWeaponUI;
    engine::Ref<engine::Button> m_ammoButton;
    engine::Ref<engine::SceneObject> m_ammoNodeUnavailable;
    engine::Ref<engine::SceneObject> m_ammoNodeAvailable;
    engine::Ref<engine::SceneObject> m_ammoNodeEquipped;
    engine::Ref<engine::Graphic> m_ammoEquippedNameText;
    engine::Ref<engine::SpriteImage> m_ammoEquippedIcon;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Animator> m_levelNumberAnimator;
    engine::Ref<UIStateRules> m_stateRules;
    engine::Ref<PreRunEquipScreen> m_preRunScreen;

    int m_currentWeaponIndex = NoWeapon;
    int m_lastLevelSet = 0;
};
