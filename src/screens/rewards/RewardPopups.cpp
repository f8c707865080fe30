/*
 * Fills three popups: an offer of free gold, a list of the weapons in a crate with their chances,
 * and the crate that comes with a new chapter. LockboxInfoPopup has to get its crate and title
 * through Init before it is entered, because entering reads both. The chapter popup hands over its
 * crate on entry; the tap only sets a flag and triggers the reward, and the popup closes when
 * focus comes back with that flag set.
 */
#include "screens/rewards/RewardPopups.h"

#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/prizes/GachaManager.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/rewards/RewardParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"

using ArmoryParts::Show;
using LocaliseTextExtensions::SetText;

void FreeGoldGiftPopup::Describe(engine::TypeBuilder<FreeGoldGiftPopup>& type)
{
    type.Field("m_infoText", &FreeGoldGiftPopup::m_infoText).Field("m_buttonText", &FreeGoldGiftPopup::m_buttonText);
}

// The required amount goes into the parameters of the info text, the free amount into the label of
// the button.
void FreeGoldGiftPopup::Initialise(int goldRequired, int freeGold) const
{
    LocaliseTextExtensions::SetParameters(m_infoText, {goldRequired});
    SetText(m_buttonText, Localisation::TranslateWithParameter("POPUP_NOT_ENOUGH_PREM_GET_FREE", freeGold));
}

void LockboxInfoPopup::Describe(engine::TypeBuilder<LockboxInfoPopup>& type)
{
    type.Field("m_titleText", &LockboxInfoPopup::m_titleText)
        .Field("m_prizeText", &LockboxInfoPopup::m_prizeText)
        .Field("m_weaponImages", &LockboxInfoPopup::m_weaponImages)
        .Field("m_weaponDetails", &LockboxInfoPopup::m_weaponDetails)
        .Field("m_lockboxName", &LockboxInfoPopup::m_lockboxName)
        .Field("m_titleName", &LockboxInfoPopup::m_titleName);
}

void LockboxInfoPopup::Init(std::string_view lockboxName, std::string_view titleName)
{
    // The cast gives null both when no popup is found and when it is of another class; in either
    // case nothing is set.
    auto* popup =
        dynamic_cast<LockboxInfoPopup*>(GameContext::Instance()->UIManager->GetUIPopup("LockboxInfoPopup", true));
    if (!popup)
        return;
    popup->SetLockbox(lockboxName);
    popup->SetTitle(titleName);
}

void LockboxInfoPopup::OnPopupEnter()
{
    SetText(m_prizeText, Localisation::Translate(m_lockboxName));
    SetText(m_titleText, Localisation::Translate(m_titleName));
    const std::vector<GachaOption> options =
        GameContext::Instance()->GachaManager->GetUniqueGachaOptionChances(m_lockboxName);
    // A mismatch is only logged. The loop below runs over the images and tests the other two lists
    // itself: with five images and three options, the last two images are hidden, while options
    // beyond the images are not shown.
    if (options.size() != m_weaponDetails.size())
        engine::Log::Error("Number of weapon part types in event lockbox: " + m_lockboxName +
                           " doesn't match the number of items in the UI");
    for (size_t i = 0; i < m_weaponImages.size(); ++i)
    {
        // The bounds test has to come first, as it guards the access to options[i]. An option that
        // is no weapon is treated like a missing one.
        const bool isWeapon = i < options.size() && options[i].IsWeapon();
        const WeaponDefinition* weapon = isWeapon ? Utils::GetWeaponDefinition(options[i].m_data01) : nullptr;
        Show(m_weaponImages[i], weapon);
        if (i < m_weaponDetails.size())
            Show(m_weaponDetails[i], weapon);
        if (!weapon)
            continue;
        // Without pictures for the weapon, the image stays visible with the sprite it had.
        if (const WeaponSprites* sprites = RewardParts::SpritesOf(weapon->m_weaponIndex))
            m_weaponImages[i]->SetSprite(sprites->PartsSprite());
        // The weight is taken as a share of 1: 0.125 is shown as 12.50%.
        if (i < m_weaponDetails.size())
            SetText(m_weaponDetails[i], Utils::GetWeaponTitle(weapon->m_weaponIndex) +
                                            StringUtils::Format(" {0:0.00}%", 100.0f * options[i].m_selectionWeight));
    }
}

void ChapterUnlockFreeLockboxPopup::Describe(engine::TypeBuilder<ChapterUnlockFreeLockboxPopup>& type)
{
    type.Field("m_lockBoxID", &ChapterUnlockFreeLockboxPopup::m_lockBoxID)
        .Field("m_lockboxTextField", &ChapterUnlockFreeLockboxPopup::m_lockboxTextField)
        .Method("OnLockboxClicked", &ChapterUnlockFreeLockboxPopup::OnLockboxClicked);
}

void ChapterUnlockFreeLockboxPopup::OnPopupEnter()
{
    SetText(m_lockboxTextField, m_lockBoxID);
    // Reset on each entry, or a popup entered a second time would close at the first return of
    // focus.
    m_wasOpened = false;
    // It is theirs from now on: whoever is called away, or ends the game here, gets what is in it later.
    GameContext::Instance()->GachaManager->AddPendingGachaBox(m_lockBoxID, IncrementContext::ChapterUnlockPrize, false);
}

void ChapterUnlockFreeLockboxPopup::OnFocusRegained()
{
    if (m_wasOpened) // the player may only have looked up what it can hold
        ClosePopup();
}

// The back button ends up here too, so it opens the crate instead of dismissing the popup.
void ChapterUnlockFreeLockboxPopup::OnLockboxClicked()
{
    // Ignores input while something else lies on top, such as the popup that tells what the crate
    // can hold.
    if (!ArmoryParts::IsOnTop(*this))
        return;
    // Set before the trigger, so that focus coming back at any time after it already finds the
    // flag.
    m_wasOpened = true;
    Trigger("GiveReward");
}
