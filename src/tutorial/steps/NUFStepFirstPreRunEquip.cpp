/*
 * Leads the player through hub, map and stage details to the equip screen, and there to a
 * particular weapon, a second one and the play button. Each screen that enters or regains focus
 * starts the prompt that belongs to it. On the equip screen, prompts 0, 1 and 2 stand for these
 * three goals, and selecting or deselecting weapons moves the pulse between them. Starting the run
 * ends the step.
 */
#include "tutorial/steps/NUFStepFirstPreRunEquip.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"

void NUFStepFirstPreRunEquip::Describe(engine::TypeBuilder<NUFStepFirstPreRunEquip>& type)
{
    type.Field("m_firstWeaponToEquipWeaponIndex", &NUFStepFirstPreRunEquip::m_firstWeaponToEquipWeaponIndex);
}

void NUFStepFirstPreRunEquip::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    // Closing a popup gives focus back without entering the screen anew; the same handler then
    // sets the prompts again.
    Game::UI().OnFocusRegainedEvent.Add(this, &NUFStepFirstPreRunEquip::OnScreenOrPopupEnter);
}

void NUFStepFirstPreRunEquip::Cleanup()
{
    NUFStepBase::Cleanup();
    Game::UI().OnFocusRegainedEvent.Remove(this, &NUFStepFirstPreRunEquip::OnScreenOrPopupEnter);
    // The screen is known only once the player has reached it; before that there is nothing to
    // unsubscribe.
    if (!m_preRunEquipScreen)
        return;
    m_preRunEquipScreen->OnWeaponSelected.Remove(this, &NUFStepFirstPreRunEquip::OnWeaponSelected);
    m_preRunEquipScreen->OnWeaponDeselected.Remove(this, &NUFStepFirstPreRunEquip::OnWeaponDeselected);
    m_preRunEquipScreen->OnRunStarting.Remove(this, &NUFStepFirstPreRunEquip::OnRunStarting);
    m_preRunEquipScreen = nullptr;
}

void NUFStepFirstPreRunEquip::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName == Constants::PlayerHubScreenName)
        Pulse(Constants::PlayerHubScreenName, 0, true);
    else if (screenName == Constants::StageSelectScreenName)
        Pulse(Constants::UIBackgroundSceneName, 0, true);
    else if (screenName == Constants::StageDetailsScreenName)
        StartRoutine(ExplainDetails());
    else if (screenName == Constants::PreRunEquipScreenName)
        FollowEquipScreen();
}

void NUFStepFirstPreRunEquip::Pulse(const std::string& screenName, int index, bool active)
{
    StartRoutine(HUBNUFPrompt(screenName, index, active));
}

engine::Routine NUFStepFirstPreRunEquip::ExplainDetails()
{
    if (!m_seenStageDetailsScreen)
    {
        // Set before the first wait, so entering the screen again while the explanation runs does
        // not start it a second time. Later visits go straight to the pulse.
        m_seenStageDetailsScreen = true;
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipStageDetailsEntered);
        DisableNUFUI();
        co_await WaitThenShowNUFUI("StageDetailsPart2", {}, 1.0f, false);
        co_await engine::Seconds(0.5f);
        co_await TapToContinue();
        DisableNUFUI();
        RestoreControls();
    }
    Pulse(Constants::StageDetailsScreenName, 0, true);
}

// Two weapons

void NUFStepFirstPreRunEquip::FollowEquipScreen()
{
    PreRunEquipScreen* screen =
        dynamic_cast<PreRunEquipScreen*>(Game::UI().GetUIScreen(Constants::PreRunEquipSceneName));
    // This runs on each entry and each return of focus. Comparing with the remembered screen keeps
    // the handlers from being added twice to the same one.
    if (m_preRunEquipScreen != screen)
    {
        m_preRunEquipScreen = screen;
        screen->OnWeaponSelected.Add(this, &NUFStepFirstPreRunEquip::OnWeaponSelected);
        screen->OnWeaponDeselected.Add(this, &NUFStepFirstPreRunEquip::OnWeaponDeselected);
        screen->OnRunStarting.Add(this, &NUFStepFirstPreRunEquip::OnRunStarting);
    }
    const int next = screen->GetNextWeaponSlotIndexToFill();
    const WeaponDefinition* first = screen->GetSlotWeaponDefinition(0);
    // A negative next slot means that none is left to fill. Otherwise the second goal is shown
    // only if slot 0 holds the wanted weapon and slot 1 is next; an empty slot 0 leads to prompt
    // 0.
    if (next < 0)
        PointAtPlay();
    else
        PointAtWeapons(next == 1 && first && first->m_weaponIndex == m_firstWeaponToEquipWeaponIndex);
}

void NUFStepFirstPreRunEquip::PointAtWeapons(bool hasFirstWeapon)
{
    // All three prompts are set on each call, so a pulse from an earlier state does not stay on
    // beside the new one.
    Pulse(Constants::PreRunEquipScreenName, 0, !hasFirstWeapon);
    Pulse(Constants::PreRunEquipScreenName, 1, hasFirstWeapon);
    Pulse(Constants::PreRunEquipScreenName, 2, false);
}

void NUFStepFirstPreRunEquip::PointAtPlay()
{
    Pulse(Constants::PreRunEquipScreenName, 0, false);
    Pulse(Constants::PreRunEquipScreenName, 1, false);
    Pulse(Constants::PreRunEquipScreenName, 2, true);
}

void NUFStepFirstPreRunEquip::OnWeaponSelected(const WeaponDefinition& weapon, int)
{
    // Full slots win over the choice of weapon: once nothing is left to fill, the play button
    // pulses whatever was picked.
    if (m_preRunEquipScreen->GetNextWeaponSlotIndexToFill() < 0)
        PointAtPlay();
    else
        PointAtWeapons(weapon.m_weaponIndex == m_firstWeaponToEquipWeaponIndex);
}

void NUFStepFirstPreRunEquip::OnWeaponDeselected(const WeaponDefinition& weapon)
{
    // The test is the reverse of the one for selecting: taking off the wanted weapon brings back
    // prompt 0, taking off another one shows prompt 1.
    PointAtWeapons(weapon.m_weaponIndex != m_firstWeaponToEquipWeaponIndex);
}

void NUFStepFirstPreRunEquip::OnRunStarting()
{
    // The slots are not checked here, so starting a run ends the step with whatever weapons are
    // equipped.
    m_nufManager->IncrementNUFStep();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipPlayClicked);
}
