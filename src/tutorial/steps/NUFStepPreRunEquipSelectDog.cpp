/*
 * Leads the player on the equip screen to the companion button and then to a companion. Each visit
 * to the screen renews the listeners and the first prompt; a click on the button swaps that prompt
 * for the next, and a changed selection completes the step. The screen is remembered between these
 * calls, and Cleanup lets go of it.
 */
#include "tutorial/steps/NUFStepPreRunEquipSelectDog.h"

#include "companions/CompanionQueries.h"
#include "engine/controls/ScrollView.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"

void NUFStepPreRunEquipSelectDog::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    // A value of -1 stands for no companion, so anything else means that the choice has been made
    // already.
    if (playerProfile.GetValue(ProfileKeys::UISelectedCompanion).ToInt32() != -1)
        SkipStep(nufManager, playerProfile, false);
}

void NUFStepPreRunEquipSelectDog::Cleanup()
{
    NUFStepBase::Cleanup();
    if (!m_preRunEquipScreen)
        return;
    // Has to come before the reference is cleared, because it removes the listeners through it.
    StopListening();
    m_preRunEquipScreen->RefreshSelectedWeaponsUI();
    m_preRunEquipScreen = nullptr;
}

bool NUFStepPreRunEquipSelectDog::MultipleCompanions()
{
    return Utils::GetNumAdoptedCompanions() > 1;
}

/// Every visit begins anew, for the player may have looked at the companions and run without one.
void NUFStepPreRunEquipSelectDog::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    // Without an adopted companion there is nothing to choose, so no prompt appears.
    if (screenName != Constants::PreRunEquipScreenName || Utils::GetNumAdoptedCompanions() == 0)
        return;
    // Otherwise a second visit would be answered twice.
    StopListening();
    m_preRunEquipScreen = dynamic_cast<PreRunEquipScreen*>(GameContext::Instance()->UIManager->CurrentScreen());
    m_preRunEquipScreen->OnCompanionSelectionChangedEvent.Add(
        this, &NUFStepPreRunEquipSelectDog::OnCompanionSelectionChanged);
    m_preRunEquipScreen->OnChangeCompanionClick.Add(this, &NUFStepPreRunEquipSelectDog::OnChangeCompanionClick);
    StartRoutine(HUBNUFPrompt(Constants::PreRunEquipScreenName, CompanionButton, true));
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PreRunEquipSelectDogWaitOpenDogSelect);
}

void NUFStepPreRunEquipSelectDog::StopListening()
{
    if (!m_preRunEquipScreen)
        return;
    m_preRunEquipScreen->OnCompanionSelectionChangedEvent.Remove(
        this, &NUFStepPreRunEquipSelectDog::OnCompanionSelectionChanged);
    m_preRunEquipScreen->OnChangeCompanionClick.Remove(this, &NUFStepPreRunEquipSelectDog::OnChangeCompanionClick);
}

void NUFStepPreRunEquipSelectDog::AllowScrolling(bool allow) const
{
    if (engine::ScrollView* list = m_preRunEquipScreen->CompanionScrollRect())
        list->SetEnabled(allow);
}

void NUFStepPreRunEquipSelectDog::OnChangeCompanionClick()
{
    StartRoutine(HUBNUFPrompt(Constants::PreRunEquipScreenName, CompanionButton, false));
    // The way back is closed until a companion is chosen; OnCompanionSelectionChanged opens it
    // again.
    m_preRunEquipScreen->ShowCloseCompanionSelectButtons(false);
    // A single companion can be pointed at, and the list is held still for it. With two or more
    // the choice is left open and the list scrolls.
    if (!MultipleCompanions())
    {
        StartRoutine(HUBNUFPrompt(Constants::PreRunEquipScreenName, FirstCompanion, true));
        AllowScrolling(false);
    }
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PreRunEquipSelectDogWaitSelectDog);
}

void NUFStepPreRunEquipSelectDog::OnCompanionSelectionChanged()
{
    // A reference of its own, because the increment below may clean up this step before the last
    // event is reported.
    const engine::Ref<NUFManager> tutorial = m_nufManager;
    m_preRunEquipScreen->ShowCloseCompanionSelectButtons(true);
    m_preRunEquipScreen->RefreshSelectedWeaponsUI();
    AllowScrolling(true);
    StartRoutine(HUBNUFPrompt(Constants::PreRunEquipScreenName, FirstCompanion, false));
    tutorial->IncrementNUFStep();
    tutorial->TriggerNUFFunnelEvent(NUFFunnelStep::PreRunEquipSelectDogDogSelected);
}
