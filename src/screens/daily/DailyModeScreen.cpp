/*
 * Takes the player from entering the day's screen into a run. Entering settles the day, fills the
 * screen and starts one routine that goes through the popups in turn: name entry, goals reached,
 * end of the day. PlayOnClick then writes the run into the profile, and a second routine loads it.
 * Two flags hold these paths apart: m_isStartingRun, set once a run is under way, silences the
 * back button, the timer and further popups until the screen is entered again, and
 * m_popupLaunching keeps the end-of-day popup from being triggered again by a late event.
 */
#include "screens/daily/DailyModeScreen.h"

#include "content/dailymode/DailyModeDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/spawning/StoryProxyZombies.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Selectable.h"
#include "engine/picture/Picture.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/daily/DailyModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/daily/DailyEndedPopup.h"
#include "screens/daily/DailyKillCounter.h"
#include "screens/menu/NameEntryPopup.h"
#include "screens/rewards/PrizeIconUI.h"
#include "screens/story/unlocks/ChapterChallengeGachaUI.h"
#include "text/SmartText.h"
#include "ui/UIManager.h"
#include "ui/UtilCoroutines.h"
#include "ui/background/UIBackground.h"
#include "ui/loading/LoadingScreenTipManager.h"
#include "ui/popups/OpenPopup.h"
#include "ui/shield/InputShield.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/tabbar/FrameScreenNotifications.h"
#include "ui/widgets/states/UIStateRules.h"
#include "weapons/WeaponQueries.h"

using engine::Routine;

namespace
{

// How long input stays blocked, both after a popup sequence that launched nothing and while the
// weekly goals open.
constexpr float ShieldedSeconds = 1.5f;

} // namespace

void DailyModeScreen::AmmoInfoContainer::Describe(engine::TypeBuilder<AmmoInfoContainer>& type)
{
    type.Field("Container", &AmmoInfoContainer::Container)
        .Field("NameText", &AmmoInfoContainer::NameText)
        .Field("IconImage", &AmmoInfoContainer::IconImage)
        .Field("LinkingWordText", &AmmoInfoContainer::LinkingWordText);
}

void DailyModeScreen::PrizeInfoContainer::Describe(engine::TypeBuilder<PrizeInfoContainer>& type)
{
    type.Field("Icon", &PrizeInfoContainer::Icon)
        .Field("Quantity", &PrizeInfoContainer::Quantity)
        .Field("Description", &PrizeInfoContainer::Description)
        .Field("EarnedNode", &PrizeInfoContainer::EarnedNode)
        .Field("Animator", &PrizeInfoContainer::Animator)
        .Field("ChallengeDescription", &PrizeInfoContainer::ChallengeDescription);
}

// Lists what the scene wires and the handlers it can call by name. State worked out at run time,
// such as m_day or m_weapon, is left out.
void DailyModeScreen::Describe(engine::TypeBuilder<DailyModeScreen>& type)
{
    type.Field("m_storyProxyZombies", &DailyModeScreen::m_storyProxyZombies)
        .Field("m_animator", &DailyModeScreen::m_animator)
        .Field("m_weaponImage", &DailyModeScreen::m_weaponImage)
        .Field("m_weaponPerkInfo", &DailyModeScreen::m_weaponPerkInfo)
        .Field("m_permanentAmmoInfo", &DailyModeScreen::m_permanentAmmoInfo)
        .Field("m_weaponText", &DailyModeScreen::m_weaponText)
        .Field("m_weaponLevelText", &DailyModeScreen::m_weaponLevelText)
        .Field("m_prizes", &DailyModeScreen::m_prizes)
        .Field("m_prizeStateRules", &DailyModeScreen::m_prizeStateRules)
        .Field("m_zq1ModeState", &DailyModeScreen::m_zq1ModeState)
        .Field("m_endsInText", &DailyModeScreen::m_endsInText)
        .Field("m_timerText", &DailyModeScreen::m_timerText)
        .Field("m_leaderboardButton", &DailyModeScreen::m_leaderboardButton)
        .Field("m_weekButton", &DailyModeScreen::m_weekButton)
        .Field("m_rewardBarUI", &DailyModeScreen::m_rewardBarUI)
        .Field("m_debugNode", &DailyModeScreen::m_debugNode)
        .Field("m_debugButton", &DailyModeScreen::m_debugButton)
        .Field("m_dailyKillCounter", &DailyModeScreen::m_dailyKillCounter)
        .Field("m_dailyModeModelScene", &DailyModeScreen::m_dailyModeModelScene)
        .Field("m_cubemap", &DailyModeScreen::m_cubemap)
        .Field("m_backgroundImage", &DailyModeScreen::m_backgroundImage)
        .Field("m_customBackgroundHolder", &DailyModeScreen::m_customBackgroundHolder)
        .Field("m_windowImage", &DailyModeScreen::m_windowImage)
        .Field("m_weaponDisplayNodes", &DailyModeScreen::m_weaponDisplayNodes)
        .Field("m_companionNameHelper", &DailyModeScreen::m_companionNameHelper)
        .Field("m_delayBeforeFrameTrail", &DailyModeScreen::m_delayBeforeFrameTrail)
        .Field("m_delayAfterFrameTrail", &DailyModeScreen::m_delayAfterFrameTrail)
        .Method("PlayOnClick", &DailyModeScreen::PlayOnClick)
        .Method("OpenLeaderboardPopup", &DailyModeScreen::OpenLeaderboardPopup)
        .Method("LaunchDailyWeeklyGoalsPopup", &DailyModeScreen::LaunchDailyWeeklyGoalsPopup)
        .Method("PlayScreenShake", &DailyModeScreen::PlayScreenShake);
}

// Coming and going

void DailyModeScreen::OnCreate()
{
    UIScreen::OnCreate();
    // Both debug objects are optional, hence the null check.
    for (const auto& node : {m_debugNode, m_debugButton})
        if (node)
            node->SetActive(false);
    // The answer is only kept here; OnFocusRegained acts on it once the popup has closed.
    NameEntryPopup::OnNameEntered.Add(this, [this] { m_nameEntered = true; });
    NameEntryPopup::OnNameEnterFailed.Add(this, [this] { m_nameEntered = false; });
    // Registered once for the life of the screen, so it can fire while another screen is up or
    // before there is a profile. The guard drops those calls.
    GameContext::Instance()->SurvivalEventManager->OnEventLoaded.Add(this, [this] {
        if (!m_playerProfile || Game::UI().CurrentScreen() != this)
            return;
        // Once set, m_popupLaunching stays so until LaunchPopups runs again, so several loads
        // during one visit trigger the popup from here at most once.
        if (!m_popupLaunching && !m_isStartingRun && HasDailyEnded())
        {
            m_popupLaunching = true;
            Trigger("LaunchDailyEndedPopup");
        }
        RefreshLeaderboardButton();
    });
}

// Order matters: the day is refreshed before the mode flag, the kills flag and the Init calls,
// which depend on it, and the popups start last, over a screen that is already filled.
void DailyModeScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    m_isStartingRun = false;
    // A popup that was opened over the screen has switched these off.
    for (const auto& node : m_weaponDisplayNodes)
        node->SetActive(true);
    FrameScreenNotifications::TryRefreshNotifications();
    engine::Picture::SetReflection(m_cubemap.get());
    m_playerProfile->SetValue(ProfileKeys::DailyModeEpochPrevDay, Utils::GetCurrentDay());
    m_playerProfile->SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    m_playerProfile->Flush();

    RefreshCurrentDay();
    DailyModeManager& competition = *DailyModeManager::Instance();
    if (!competition.Event()) // the player has just left the days of new players
        competition.GetDailyEvents();
    if (competition.HasLeaderboardExpired())
    {
        Log2::Log(LogLevel::Info, Log2::Online, "[DodozererevUzuviru] RefreshMessagesAndEvents");
        GameContext::Instance()->OnlineServiceManager->RefreshMessagesAndEvents();
    }
    m_isZQ1Mode = m_day && m_day->m_isZQ1Mode;
    m_playerProfile->SetValue(ProfileKeys::ZQ1EDaily, m_isZQ1Mode);
    // A visit without a day counts as kills. SetUpRun writes this key again from the first goal.
    m_playerProfile->SetValue(ProfileKeys::RunDailyModeKills, !m_day || !m_day->CountsDistance()); // units of the board
    ApplyDayRules();
    InitWeapon();
    InitCompanion();
    InitUI();
    InitBackground();
    RefreshModel();

    // A sequence from the last visit may still be waiting for a popup; left running, it would
    // launch its popups alongside the new one.
    StopRoutine(m_popupSequence);
    m_popupSequence = StartRoutine(LaunchPopups());
    m_dailyModeModelScene.SetCameraActive(true);
    m_playerProfile->SetValue(ProfileKeys::DailyModeScreenNotVisited, false);
}

// Once a run is starting the trigger is held back, so the player can't leave the screen while the
// run loads.
void DailyModeScreen::OnBackButtonHit()
{
    UIScreen::OnBackButtonHit();
    if (!m_isStartingRun)
        Trigger("OnBackButtonHit");
}

// Closing a popup leads one of three ways: into the run if that was asked for, to the hub if no
// name was entered, or back to this screen with its contents refreshed.
void DailyModeScreen::OnFocusRegained()
{
    // Reading the request also clears it, so one request starts one run and the next popup to
    // close doesn't start another.
    if (std::exchange(s_startRunOnRegainFocus, false))
        return PlayOnClick();
    if (!m_nameEntered)
        return Game::UI().Frame()->GotoTab(FrameButton::PlayerHub);
    m_animator->SetTrigger("FocusRegainedAfterUpsell");
    InitUI();
    for (const auto& node : m_weaponDisplayNodes)
        node->SetActive(true);
}

void DailyModeScreen::OnPopupLaunchedOver(UIPopup&)
{
    for (const auto& node : m_weaponDisplayNodes)
        node->SetActive(false);
}

void DailyModeScreen::OnUpdate()
{
    if (!m_playerProfile || Game::UI().CurrentScreen() != this)
        return;
    // The model is drawn only while no popup covers the screen, checked every frame.
    const bool isUncovered = Game::UI().PopupStack().empty();
    m_dailyModeModelScene.SetCameraActive(isUncovered);
    m_dailyModeModelScene.SetWeaponModelActive(isUncovered);
    // The next day would begin in the middle of a run for this one.
    if (!m_isStartingRun && Utils::CanUpdateTimers(m_lastCheckedSecond))
        RefreshTimer();
}

// Popups

bool DailyModeScreen::HasDailyEnded()
{
    return DailyEndedPopup::HasBeenSet && DailyModeManager::Instance()->PastTop3Scores();
}

Routine DailyModeScreen::LaunchPopups()
{
    m_popupLaunching = false;
    // Offline, the player isn't asked, even without a name.
    const bool asksForName =
        !m_playerProfile->GetValue(ProfileKeys::UserNameDefined).ToBoolean() && !Utils::IsOffline();
    // A player who isn't asked counts as having a name. Offline and unnamed, asksForName is false
    // and the flag becomes true, so OnFocusRegained won't send them to the hub. When the name is
    // asked for, the flag keeps its earlier value until the popup answers.
    m_nameEntered |= !asksForName;
    co_await engine::NextFrame(); // the trigger that led here may be this frame's, and only one counts
    if (m_isStartingRun)
        co_return; // all of it is for the next visit
    if (asksForName)
    {
        Popups::Open<NameEntryPopup>();
        m_popupLaunching = true;
    }
    co_await AwardGoals();
    if (HasDailyEnded())
    {
        m_popupLaunching = true;
        Trigger("LaunchDailyEndedPopup");
        co_await WaitUntilPopupFinished();
        Utils::SetInputShieldLock(false);
        Utils::EnableInputShield(false, false);
    }
    // Skipped if this sequence or the event handler has launched a popup, since the shield would
    // block input to it.
    if (!m_popupLaunching)
        co_await UtilCoroutines::ActivateInputShield(ShieldedSeconds, true);
}

Routine DailyModeScreen::WaitUntilPopupFinished()
{
    // A trigger need not open its popup at once. Without this first wait the second would find
    // nothing on top and end immediately. Call it only after something that does open a popup, or
    // it never ends.
    co_await engine::Until([] { return Game::UI().GetTopMostPopup() != nullptr; });
    co_await engine::Until([] { return !Game::UI().GetTopMostPopup(); });
}

void DailyModeScreen::OpenLeaderboardPopup()
{
    Trigger("DailyLeaderboardPopup");
}

void DailyModeScreen::LaunchDailyWeeklyGoalsPopup()
{
    // Not awaited: the shield runs alongside while the popup is triggered right away.
    StartRoutine(UtilCoroutines::ActivateInputShield(ShieldedSeconds, true));
    Trigger("LaunchDailyModeWeeklyGoalsPopup");
}

void DailyModeScreen::PlayScreenShake()
{
    Game::UI().UIBackground()->PlayShakeAnimation();
    m_animator->SetTrigger("ScreenShake");
}

// Into the run

void DailyModeScreen::PlayOnClick()
{
    // Also reached from OnFocusRegained, not just the button. A second press while the run loads
    // ends here.
    if (!m_day || m_isStartingRun || Game::UI().CurrentScreen() != this)
        return;
    const auto game = GameContext::Instance();
    game->LoadingScreenTipManager->Sort();
    // The notice about a borrowed weapon interrupts the first press only. Its flag is set before
    // leaving and m_isStartingRun is still false, so the next call goes through to the run.
    if (CompetitiveEndgameModeManager::IsEnabled())
        if (auto& endgame = *CompetitiveEndgameModeManager::Instance();
            !endgame.m_hasShownBorrowedWeaponPopup && endgame.IsBorrowing())
        {
            endgame.m_hasShownBorrowedWeaponPopup = true;
            return Trigger("LaunchDailyModeBorrowedWeaponPopup");
        }
    // Set ahead of the setup and the load, which spans several frames, so that nothing else on the
    // screen gets in between.
    m_isStartingRun = true;
    SetUpRun();
    StartRoutine(LoadRun());
}

void DailyModeScreen::SetUpRun() const
{
    using enum ChallengeDefinition::ChallengeAction;
    PlayerProfile& profile = *m_playerProfile;
    // Comes first, so that it can't undo the values written below.
    profile.ResetLevelSetupValues();
    profile.SetValue(ProfileKeys::RunDailyModeIndex, m_day->m_Index);
    profile.SetValue(ProfileKeys::RunLevelSelected, m_day->m_stageName);
    profile.SetValue(ProfileKeys::RunLevelHeaderSelected, m_day->m_stageHeaderName);
    // Keeps the progress from before the run, so that what the run adds can be told apart later.
    profile.SetValue(ProfileKeys::DailyModePrevProgress, profile.GetValue(ProfileKeys::DailyModeProgress));
    // True only if the first goal counts kills; a day without goals gives false.
    profile.SetValue(ProfileKeys::RunDailyModeKills,
                     !m_day->m_goalData.empty() && m_day->m_goalData.front().m_action == KILL);
    int level = 0;
    // In this mode no weapon is looked up, and the weapon keys stay as the reset left them.
    if (const WeaponDefinition* weapon = m_isZQ1Mode ? nullptr : WeaponOfRun(level))
    {
        profile.SetValue(ProfileKeys::RunWeaponSlotContents(0), weapon->Name());
        profile.SetValue(ProfileKeys::RunDailyModeWeaponLevel, level);
        // The offset goes into the power level alone: level 5 with an offset of 2 stores 5 above
        // and 7 here.
        profile.SetValue(ProfileKeys::RunDailyModeWeaponPowerLevel, level + weapon->m_weaponPowerLevelOffset);
        profile.SetValue(ProfileKeys::RunPrimaryWeaponAmmoOverride, m_day->m_primaryWeaponAmmoOverride);
        SpecialAmmoHelpers::SetSelectedAmmo(weapon->m_class, weapon->m_weaponIndex, m_day->m_specialAmmo, true, true);
    }
    // -1 stands for no override.
    if (m_levelToSetCompanion != -1)
        profile.SetValue(ProfileKeys::RunCompanionOverrideLevel, m_levelToSetCompanion);
    profile.SetValue(ProfileKeys::RunLevelZombieProxyOverride, m_day->m_proxyZombiesResourceOverride);
    // Counted before loading begins, so a run that is abandoned still uses up an attempt.
    profile.IncrementValue(ProfileKeys::DailyModeNumAttempts, 1, IncrementContext::NotRelevant);
    profile.Flush();
}

/// The day's; the player's best on a day that lends none.
const WeaponDefinition* DailyModeScreen::WeaponOfRun(int& level) const
{
    // Set even when no weapon is found; the caller uses it only along with a weapon.
    level = m_levelToSetWeapon;
    if (m_weapon)
        return m_weapon.get();
    const Utils::WeaponList own =
        Utils::GetWeaponList({.equippableOnly = true, .availableOnly = true, .order = Utils::WeaponOrder::Level});
    if (own.empty())
        return nullptr;
    // Levels here count from 1, as m_levelToSetWeapon does, so a current level of 4 becomes 5.
    level = Utils::GetWeaponCurrentLevel(*own.front(), false) + 1;
    return own.front().get();
}

Routine DailyModeScreen::LoadRun()
{
    // Waits for the tip before the mode is set and the game entered.
    co_await GameContext::Instance()->LoadingScreenTipManager->ShowBeforeRun();
    if (CompetitiveEndgameModeManager::IsEnabled())
        CompetitiveEndgameModeManager::Instance()->PlayMode();
    Trigger("EnterGame");
}
