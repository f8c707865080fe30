/*
 * Watches the equip screen and prompts for the perk button of a weapon slot whose weapon class has
 * special ammunition. Entering the screen checks the slots in order, and each later weapon
 * selection checks its own slot; both go through Explain, which keeps a single pending prompt. A
 * click on a perk button completes the step, and Cleanup then lets go of the screen.
 */
#include "tutorial/tips/NUFContextualPerkAvailable.h"

#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "game/GameContext.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "screens/equip/WeaponLoadoutItem.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"

void NUFContextualPerkAvailable::Cleanup()
{
    NUFContextualStepBase::Cleanup();
    // Without a screen there was no subscription, so a cleanup before the first visit, or a second
    // one, ends here.
    if (!m_preRunEquipScreen)
        return;
    m_preRunEquipScreen->OnWeaponSelected.Remove(this, &NUFContextualPerkAvailable::OnWeaponSelected);
    m_preRunEquipScreen->OnEquipPerkClick.Remove(this, &NUFContextualPerkAvailable::OnEquipPerkClick);
    m_preRunEquipScreen = nullptr;
}

void NUFContextualPerkAvailable::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFContextualStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName != Constants::PreRunEquipScreenName ||
        m_nufManager->CurrentNUFStep() == NUFStep::PreRunEquipSelectDog)
        return;
    // Entering again while the screen is still held must not add the handlers twice.
    if (!m_preRunEquipScreen)
    {
        m_preRunEquipScreen = dynamic_cast<PreRunEquipScreen*>(GameContext::Instance()->UIManager->CurrentScreen());
        m_preRunEquipScreen->OnWeaponSelected.Add(this, &NUFContextualPerkAvailable::OnWeaponSelected);
        m_preRunEquipScreen->OnEquipPerkClick.Add(this, &NUFContextualPerkAvailable::OnEquipPerkClick);
    }
    int slot = 0;
    // The slot counts up for refused weapons too, so it stays in line with the item; the first
    // weapon with ammunition wins.
    for (const auto& item : m_preRunEquipScreen->SelectedWeaponUIItems())
        if (Explain(item->WeaponDefinition(), slot++, 1.0f))
            break;
}

void NUFContextualPerkAvailable::OnWeaponSelected(const WeaponDefinition& weapon, int slot)
{
    Explain(&weapon, slot, 0.5f);
}

bool NUFContextualPerkAvailable::Explain(const WeaponDefinition* weapon, int slot, float delay)
{
    if (!weapon || SpecialAmmoHelpers::GetNumberOfSpecialAmmoOwned(weapon->m_class) < 1)
        return false;
    // A new selection may come during the delay of the last prompt, which would otherwise still
    // appear for the old slot.
    StopRoutine(m_prompt);
    m_prompt =
        StartRoutine(WaitThenShowNUFUI(slot == 0 ? "SelectPerkPrimary" : "SelectPerkSecondary",
                                       StringUtils::Format("UI/SelectPerkButton{0,2:00}", slot + 1), delay, false));
    return true;
}

void NUFContextualPerkAvailable::OnEquipPerkClick()
{
    StopRoutine(m_prompt);
    DisableNUFUI();
    RestoreControls();
    // Must come before SetNUFDone, whose Cleanup clears the screen pointer.
    m_preRunEquipScreen->RefreshSelectedWeaponsUI(); // "Play" may still have to wait for a weapon
    SetNUFDone();
}
