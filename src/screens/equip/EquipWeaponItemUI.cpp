/*
 * Shows one weapon as a card and passes a tap on it to the screen. Init binds the card to its
 * weapon and draws what stays the same; UpdateUIState then tells it which slot holds the weapon
 * and whether it may be chosen. The card keeps that last answer and hands it back in
 * SelectOnClick, so it judges nothing about the slots itself. IsTrialWeapon has to be set before
 * Init, which passes it on to the level display.
 */
#include "screens/equip/EquipWeaponItemUI.h"

#include "content/Definitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/Loadout.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/widgets/buttons/BrenzoButton.h"
#include "weapons/WeaponQueries.h"

void EquipWeaponItemUI::Describe(engine::TypeBuilder<EquipWeaponItemUI>& type)
{
    type.Field("m_weaponNameText", &EquipWeaponItemUI::m_weaponNameText)
        .Field("m_weaponLevelUI", &EquipWeaponItemUI::m_weaponLevelUI)
        .Field("m_weaponImage", &EquipWeaponItemUI::m_weaponImage)
        .Field("m_weaponImageBlur", &EquipWeaponItemUI::m_weaponImageBlur)
        .Field("m_weaponSelectedPrimary", &EquipWeaponItemUI::m_weaponSelectedPrimary)
        .Field("m_weaponSelectedSecondary", &EquipWeaponItemUI::m_weaponSelectedSecondary)
        .Field("m_weaponUnavailable", &EquipWeaponItemUI::m_weaponUnavailable)
        .Field("m_button", &EquipWeaponItemUI::m_button)
        .Field("m_eventBonusBadge", &EquipWeaponItemUI::m_eventBonusBadge)
        .Field("m_trialAvailableBadge", &EquipWeaponItemUI::m_trialAvailableBadge)
        .Method("SelectOnClick", &EquipWeaponItemUI::SelectOnClick);
}

void EquipWeaponItemUI::SetWeaponDefinition(::WeaponDefinition* weapon)
{
    m_weaponDefinition = weapon;
}

void EquipWeaponItemUI::Init(::WeaponDefinition& weaponDefinition, PreRunEquipScreen* equipScreen)
{
    m_weaponDefinition = &weaponDefinition;
    m_preRunEquipScreen = equipScreen;
    // Asked once, so a weapon gained later needs a new Init before a tap selects it instead of
    // opening its details.
    m_owned = Loadout::Owns(weaponDefinition);
    LocaliseTextExtensions::SetText(m_weaponNameText, Utils::GetWeaponTitle(weaponDefinition.m_weaponIndex) +
                                                          Loadout::BoostIcon(weaponDefinition.m_permanentSpecialAmmo));
    m_weaponLevelUI.Init(weaponDefinition, IsTrialWeapon);
    const engine::Sprite* picture =
        Utils::GetWeaponDetailsSprite(weaponDefinition, Utils::GetWeaponSpritesDefinition());
    m_weaponImage->SetSprite(picture);
    m_weaponImageBlur->SetSprite(picture);
    if (engine::Animator* animator = m_button->Animator())
        animator->SetKeepState(true);
    UpdateUIState(-1, true);
    m_eventBonusBadge.Initialise(&weaponDefinition);
}

void EquipWeaponItemUI::UpdateUIState(int equippedInSlotIndex, bool isWeaponChoiceValid)
{
    m_validOption = isWeaponChoiceValid;
    const bool isEquipped = equippedInSlotIndex >= 0;
    m_weaponSelectedPrimary->SetActive(equippedInSlotIndex == 0);
    m_weaponSelectedSecondary->SetActive(equippedInSlotIndex == 1);
    if (m_weaponUnavailable)
        m_weaponUnavailable->SetActive(!isEquipped && !isWeaponChoiceValid);

    // A lambda, so that the profile is asked only for a weapon in a slot; with −1 there is no slot
    // to ask about.
    const auto isForced = [&] {
        const int forced = Game::Profile().GetValue(ProfileKeys::RunWeaponSlotForced(equippedInSlotIndex));
        return forced == m_weaponDefinition->m_weaponIndex;
    };
    // A card in a slot stays live even if the choice isn't valid, since a tap takes the weapon out
    // again; only a weapon forced into that slot is fixed.
    m_button->SetInteractable(isEquipped ? !isForced() : isWeaponChoiceValid);

    if (IsTrialWeapon)
        m_weaponLevelUI.InitTrialWeapon();
    m_trialAvailableBadge->SetActive(IsTrialWeapon && !isEquipped);
}

void EquipWeaponItemUI::SelectOnClick()
{
    // Returns before OnSelected, so listeners don't hear of a tap that only opens the details.
    if (!m_owned && !IsTrialWeapon)
        return Loadout::OpenDetails(*m_weaponDefinition);
    if (m_preRunEquipScreen)
        m_preRunEquipScreen->SelectWeaponOnClick(*this, m_validOption);
    // Comes after the screen has dealt with the tap, so listeners find the slots already changed.
    OnSelected.Raise(*m_weaponDefinition);
}
