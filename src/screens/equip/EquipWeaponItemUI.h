#pragma once

#include "engine/events/Event.h"
#include "screens/armory/weapons/WeaponLevelUI.h"
#include "screens/events/EventBonusUIBadge.h"

class BrenzoButton;
class PreRunEquipScreen;

/// The card of a weapon that the player may take into the run.
class EquipWeaponItemUI : public engine::Component
{
    ENGINE_TYPE(EquipWeaponItemUI, engine::Component)

public:
    ::WeaponDefinition* WeaponDefinition() const { return m_weaponDefinition.get(); }
    void SetWeaponDefinition(::WeaponDefinition* weapon);

    void Init(::WeaponDefinition& weaponDefinition, PreRunEquipScreen* equipScreen);
    /// −1: in no slot.
    void UpdateUIState(int equippedInSlotIndex, bool isWeaponChoiceValid);
    /// Takes the weapon or puts it back; one that the player can't have shows its details.
    void SelectOnClick();

    bool IsTrialWeapon = false; // lent by the event
    engine::Event<const ::WeaponDefinition&> OnSelected;

private:
    engine::Ref<engine::Graphic> m_weaponNameText;
    WeaponLevelUI m_weaponLevelUI;
    engine::Ref<engine::SpriteImage> m_weaponImage;
    engine::Ref<engine::SpriteImage> m_weaponImageBlur; // its shadow
    engine::Ref<engine::SceneObject> m_weaponSelectedPrimary;
    engine::Ref<engine::SceneObject> m_weaponSelectedSecondary;
    engine::Ref<engine::SceneObject> m_weaponUnavailable; // may be missing
    engine::Ref<BrenzoButton> m_button;
    EventBonusUIBadge m_eventBonusBadge;
    engine::Ref<engine::SceneObject> m_trialAvailableBadge;

    engine::Ref<::WeaponDefinition> m_weaponDefinition;
    engine::Ref<PreRunEquipScreen> m_preRunEquipScreen; // may be missing
    bool m_owned = false;
    bool m_validOption = false;
};
