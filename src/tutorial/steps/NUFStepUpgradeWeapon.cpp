/*
 * Leads the player from the story map or the hub to the armory, on to one weapon and its upgrade
 * button, and back again. Control runs through OnScreenOrPopupEnter, where the name of the entered
 * screen picks the next prompt. Once m_hasUpgradedWeapon is set, entering a screen no longer
 * starts a prompt and can only end the step. That happens at the daily mode's screen or, when the
 * daily part is disabled remotely, back at the map or the hub.
 */
#include "tutorial/steps/NUFStepUpgradeWeapon.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "screens/story/StageSelectScreen.h"
#include "tutorial/NUFManager.h"
#include "tutorial/NUFRemoteOverride.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/shield/InputShield.h"

void NUFStepUpgradeWeapon::Describe(engine::TypeBuilder<NUFStepUpgradeWeapon>& type)
{
    type.Field("m_weaponToUpgradeWeaponIndex", &NUFStepUpgradeWeapon::m_weaponToUpgradeWeaponIndex);
}

void NUFStepUpgradeWeapon::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    m_hasUpgradedWeapon = false;
    // A weapon that already has level 1 or more leaves nothing to teach. The early return matters:
    // the handlers below are not added for a step that has just been passed.
    if (playerProfile.GetValue(ProfileKeys::WeaponLevel(m_weaponToUpgradeWeaponIndex)).ToInt32() >= 1)
    {
        nufManager.IncrementNUFStep();
        return;
    }
    Game::UI().OnFocusRegainedEvent.Add(this, &NUFStepUpgradeWeapon::OnScreenOrPopupEnter);
    m_stageSelectScreen = dynamic_cast<StageSelectScreen*>(Game::UI().GetUIScreen(Constants::StageSelectSceneName));
    if (m_stageSelectScreen)
        m_stageSelectScreen->OnTriggerPostAnimationSequence.Add(this, &NUFStepUpgradeWeapon::OnMapSequenceOver);
}

void NUFStepUpgradeWeapon::Cleanup()
{
    NUFStepBase::Cleanup();
    StopSendingToArmory();
    Game::UI().OnFocusRegainedEvent.Remove(this, &NUFStepUpgradeWeapon::OnScreenOrPopupEnter);
    ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Remove(this, &NUFStepUpgradeWeapon::OnWeaponUpgraded);
    if (m_stageSelectScreen)
        m_stageSelectScreen->OnTriggerPostAnimationSequence.Remove(this, &NUFStepUpgradeWeapon::OnMapSequenceOver);
}

bool NUFStepUpgradeWeapon::IsDailyModeShown() const
{
    return !m_nufManager->RemoteOverrides().IsDailyNUFDisabled();
}

// Takes itself off the event first, so it answers one sequence of the map and leaves later ones
// alone.
void NUFStepUpgradeWeapon::OnMapSequenceOver()
{
    m_stageSelectScreen->OnTriggerPostAnimationSequence.Remove(this, &NUFStepUpgradeWeapon::OnMapSequenceOver);
    Utils::EnableInputShield(true, false);
}

void NUFStepUpgradeWeapon::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    const bool isAtStart =
        screenName == Constants::StageSelectScreenName || screenName == Constants::PlayerHubScreenName;
    // The player got to another screen while the wait for the armory prompt was still running. The
    // routine that raised the shield will not go on, so the shield is lowered here. The frame
    // screen does not count as leaving.
    if (m_sendingToArmoryCoroutine.Running() && !isAtStart && screenName != Constants::FrameScreenName)
    {
        StopSendingToArmory();
        Utils::EnableInputShield(false, false);
    }
    if (screenName == Constants::DailyModeScreenName || (isAtStart && m_hasUpgradedWeapon && !IsDailyModeShown()))
        Finish();
    else if (m_hasUpgradedWeapon)
        return; // the way on is shown, also to whoever sees the armory again
    else if (screenName == Constants::ArmoryWeaponSelectScreenName)
    {
        StopAllRoutines();
        StartRoutine(ChooseWeapon());
    }
    else if (screenName == Constants::ArmoryWeaponDetailsScreenName)
        UpgradeWeapon();
    else if (isAtStart)
    {
        StopSendingToArmory();
        m_sendingToArmoryCoroutine = StartRoutine(SendToArmory());
    }
}

/// The map waits for the lock, and the prompt for the map.
engine::Routine NUFStepUpgradeWeapon::SendToArmory()
{
    Utils::EnableInputShield(true, false);
    m_nufManager->CurrentStepLocksScreen = true;
    co_await engine::Seconds(1.0f);
    // A popup may have opened during the second. Then the prompt is left out, and the next entry
    // of the map or the hub starts the wait anew.
    if (Utils::IsOnTop(Constants::StageSelectScreenName) || Utils::IsOnTop(Constants::PlayerHubScreenName))
    {
        StartRoutine(WaitThenShowNUFUI("UpgradeWeaponClickArmoury", "UI/ArmouryButton", 1.0f, false));
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::UpgradeWeaponWaitChooseArmoury);
    }
    m_nufManager->CurrentStepLocksScreen = false;
}

// A stopped routine does not get to its own last line, which clears the lock, so the flag is
// cleared here as well.
void NUFStepUpgradeWeapon::StopSendingToArmory()
{
    StopRoutine(m_sendingToArmoryCoroutine);
    m_nufManager->CurrentStepLocksScreen = false;
}

engine::Routine NUFStepUpgradeWeapon::ChooseWeapon()
{
    DisableNUFUI();
    TurnToArmoryWeapons();
    ScrollToArmoryWeapon(m_weaponToUpgradeWeaponIndex);
    co_await WaitThenShowNUFUI("UpgradeWeaponClickWeapon", {}, 1.0f, false);
    EnableArmoryWeapon(m_weaponToUpgradeWeaponIndex);
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::UpgradeWeaponWaitChoosePistol);
}

void NUFStepUpgradeWeapon::UpgradeWeapon()
{
    // Runs on each entry of the details screen. Removing first keeps the handler on the event
    // once; added twice, it would report a single upgrade twice.
    ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Remove(this, &NUFStepUpgradeWeapon::OnWeaponUpgraded);
    ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Add(this, &NUFStepUpgradeWeapon::OnWeaponUpgraded);
    ArmoryWeaponDetailsScreen::Loaded()->SetSwipeState(m_nufManager->OnlyPoints());
    DisableNUFUI();
    StartRoutine(WaitThenShowNUFUI("UpgradeWeaponClickUpgrade", "UI/UpgradeWeaponButton", 1.0f, false));
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::UpgradeWeaponWaitChooseUpgrade);
}

void NUFStepUpgradeWeapon::OnWeaponUpgraded(const WeaponDefinition&, const WeaponLevelDefinition*, int)
{
    DisableNUFUI();
    RestoreControls();
    // Set before the way back begins, so that the screens entered on it no longer start the armory
    // prompts. The arguments are not looked at: an upgrade of any weapon counts.
    m_hasUpgradedWeapon = true;
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::UpgradeWeaponPistolUpgraded);
    StartRoutine(SendToHUB(IsDailyModeShown() ? NextHUBState::Daily : NextHUBState::None, 1.0f));
}

void NUFStepUpgradeWeapon::Finish()
{
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::UpgradeWeaponReturnedToStory);
    UnlockFrame();
    DisableNUFUI();
    RestoreControls();
    m_nufManager->IncrementNUFStep();
}
