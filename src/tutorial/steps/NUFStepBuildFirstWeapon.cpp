/*
 * Guides the player from the map or hub through the armory to one particular weapon, and back to
 * the map once it is upgraded. Entering each screen starts the next piece of guidance, while the
 * story map is held at its first stage. The upgrade advances the tutorial at once, yet this object
 * keeps listening to popups and focus until the details screen is in front again; only then does
 * it release the map and send the player back.
 */
#include "tutorial/steps/NUFStepBuildFirstWeapon.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "screens/story/StageSelectScreen.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"
#include "ui/shield/InputShield.h"

void NUFStepBuildFirstWeapon::Describe(engine::TypeBuilder<NUFStepBuildFirstWeapon>& type)
{
    type.Field("m_firstWeaponToBuildWeaponIndex", &NUFStepBuildFirstWeapon::m_firstWeaponToBuildWeaponIndex);
}

void NUFStepBuildFirstWeapon::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    // A level of 0 or more counts as built, so a player who already has the weapon passes straight
    // through and the map is never held back.
    if (playerProfile.GetValue(ProfileKeys::WeaponLevel(m_firstWeaponToBuildWeaponIndex)).ToInt32() >= 0)
        nufManager.IncrementNUFStep();
    else
        HoldMapBack();
}

void NUFStepBuildFirstWeapon::Cleanup()
{
    NUFStepBase::Cleanup();
    ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Remove(this, &NUFStepBuildFirstWeapon::OnWeaponUpgraded);
}

void NUFStepBuildFirstWeapon::SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool)
{
    // The base gets true for suppressIncrement because the step is advanced below, after the
    // weapon level is raised and flushed. From level -1 the increment gives 0, which Init accepts
    // as built.
    NUFStepBase::SkipStep(nufManager, playerProfile, true);
    playerProfile.IncrementValue(ProfileKeys::WeaponLevel(m_firstWeaponToBuildWeaponIndex), 1,
                                 IncrementContext::NotRelevant);
    playerProfile.Flush();
    nufManager.IncrementNUFStep();
}

void NUFStepBuildFirstWeapon::EndGuidance()
{
    // Cleanup leaves the popup and focus handlers alone, since they serve the way back after the
    // step has advanced. They are removed here or in OnFocusRegained.
    NUFStepBase::EndGuidance();
    StopFollowingPopups();
}

void NUFStepBuildFirstWeapon::OnSceneLoaded(std::string_view sceneName)
{
    NUFStepBase::OnSceneLoaded(sceneName);
    // Init may run before the map scene is there; this is the second chance to hold it back. A map
    // that is already held is left as it is.
    if (sceneName == Constants::StageSelectSceneName && !m_stageSelect)
        HoldMapBack();
}

void NUFStepBuildFirstWeapon::HoldMapBack()
{
    m_stageSelect = dynamic_cast<StageSelectScreen*>(Game::UI().GetUIScreen(Constants::StageSelectSceneName));
    if (!m_stageSelect)
        return;
    // An override of 0 leaves only the first stage open; OnFocusRegained lifts it with -1 and
    // allows the unlock animation again.
    m_stageSelect->SetUnlockedStageOverride(0);
    m_stageSelect->SetSuppressStageUnlockAnim(true);
}

void NUFStepBuildFirstWeapon::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName == Constants::StageSelectScreenName || screenName == Constants::PlayerHubScreenName)
        ShowWayToArmory();
    else if (screenName == Constants::ArmoryWeaponSelectScreenName)
    {
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::BuildFirstWeaponWaitChooseWeapon);
        DisableNUFUI();
        StartRoutine(ChooseWeapon());
    }
    else if (screenName == Constants::ArmoryWeaponDetailsScreenName)
        BuildWeapon();
}

void NUFStepBuildFirstWeapon::ShowWayToArmory()
{
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::BuildFirstWeaponWaitChooseArmoury);
    StartRoutine(WaitThenShowNUFUI("BuildFirstWeaponClickArmoury", "UI/ArmouryButton", 1.0f, false));
}

engine::Routine NUFStepBuildFirstWeapon::ChooseWeapon()
{
    TurnToArmoryWeapons();
    // The weapon is enabled only after the prompt routine has finished, so the order of these two
    // lines sets when it can be chosen.
    co_await WaitThenShowNUFUI("BuildFirstWeaponClickWeapon", {}, 1.0f, false);
    EnableArmoryWeapon(m_firstWeaponToBuildWeaponIndex);
}

void NUFStepBuildFirstWeapon::BuildWeapon()
{
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::BuildFirstWeaponWaitChooseUpgrade);
    DisableNUFUI();
    ArmoryWeaponDetailsScreen::Loaded()->SetSwipeState(m_nufManager->OnlyPoints());
    Utils::EnableInputShield(true, false);
    StartRoutine(WaitThenShowNUFUI("BuildFirstWeaponClickUpgrade", "UI/UpgradeWeaponButton", 1.0f, false));
    // The details screen can be entered more than once during the step. Removing first keeps a
    // single subscription, so one upgrade is not handled twice.
    ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Remove(this, &NUFStepBuildFirstWeapon::OnWeaponUpgraded);
    ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Add(this, &NUFStepBuildFirstWeapon::OnWeaponUpgraded);
}

void NUFStepBuildFirstWeapon::OnWeaponUpgraded(const WeaponDefinition&, const WeaponLevelDefinition*, int)
{
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::BuildFirstWeaponWaitChooseStory);
    DisableNUFUI();
    // The tutorial moves on before the player is back on the map. The two subscriptions that
    // follow carry the way back from here.
    m_nufManager->IncrementNUFStep();
    Game::UI().OnPopupEnterEvent.Add(this, &NUFStepBuildFirstWeapon::OnPopupEnter);
    Game::UI().OnFocusRegainedEvent.Add(this, &NUFStepBuildFirstWeapon::OnFocusRegained);
}

// The way back

void NUFStepBuildFirstWeapon::OnPopupEnter(std::string_view popupName)
{
    if (popupName != Constants::WeaponShareSceneName)
    {
        Game::UI().BackButtonEnabled = m_backButtonWasEnabled;
        return;
    }
    // The share popup needs a working back button, so the present setting is kept and put back
    // when a different popup enters.
    m_backButtonWasEnabled = Game::UI().BackButtonEnabled;
    Game::UI().BackButtonEnabled = true;
}

void NUFStepBuildFirstWeapon::OnFocusRegained(std::string_view name)
{
    if (name != Constants::ArmoryWeaponDetailsScreenName)
        return;
    // Unsubscribing first makes the way back start once, even if the details screen regains focus
    // again.
    StopFollowingPopups();
    if (m_stageSelect)
    {
        m_stageSelect->SetUnlockedStageOverride(-1);
        m_stageSelect->SetSuppressStageUnlockAnim(false);
    }
    StartRoutine(ReturnToMap());
}

void NUFStepBuildFirstWeapon::StopFollowingPopups()
{
    Game::UI().OnPopupEnterEvent.Remove(this, &NUFStepBuildFirstWeapon::OnPopupEnter);
    Game::UI().OnFocusRegainedEvent.Remove(this, &NUFStepBuildFirstWeapon::OnFocusRegained);
}

engine::Routine NUFStepBuildFirstWeapon::ReturnToMap()
{
    co_await SendToHUB(NextHUBState::Story, 1.0f);
    RestoreControls();
    // The profile flag is set before the refresh, so the map redraws with it in place. The hold
    // was already lifted in OnFocusRegained, before the trip to the hub began.
    m_playerProfile->SetValue(ProfileKeys::UIStageUnlocked, true);
    if (m_stageSelect)
        m_stageSelect->RefreshUIState();
    OnReturned();
}
