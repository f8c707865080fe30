/*
 * Drives the display of a run: the metric with its daily progress bar, challenge toasts, controls,
 * the pause button and the icons of the last chance. OnCreate registers it in GameContext, and
 * OnStart reads the game mode and sets up the panels. From then on m_progressMetricType decides
 * which setter has an effect: distance and time write the text at once, while kills are stored and
 * drawn by OnUpdate. Flashing, toasts and delayed input run as routines whose handles keep them
 * from doubling.
 */
#include "ui/hud/UIHUD.h"

#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/sprites/ChallengeSpriteDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/run/PauseMenu.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "ui/hud/BossHealthUI.h"
#include "ui/hud/SquadAbilityHUDButtons.h"
#include "ui/hud/UIHudNufNodes.h"
#include "ui/hud/weapons/LifesaverUIIcons.h"
#include "ui/layout/SafeAreaHelper.h"
#include "utils/Constants.h"
#include "utils/collections/ListUtils.h"
#include "utils/values/Texts.h"

#include <algorithm>
#include <cmath>

using engine::Colour;

namespace
{

constexpr std::string_view DailyModeProgressChallengesCompletedInt = "Distance"; // in the animator, whatever is counted

constexpr float FlashInterval = 0.1f;      // seconds
constexpr float PauseBetweenToasts = 0.3f; // seconds

} // namespace

// Start

void UIHUD::OnCreate()
{
    GameContext::Instance()->HUD = this;
    SetTargetKillCount(0, 0);
    // Below zero stands for no target, so SetDistance leaves the progress bar alone.
    m_targetDistance = -1;
    m_gameModeManager->OnRunCompleted.Add(this, &UIHUD::OnRunCompleted);
    m_playerAttack->OnSwapWeaponStarted.Add(this, &UIHUD::OnSwapWeaponStarted);

    m_blackScreen->GetObject()->SetActive(true);
    m_blackScreen->SetEnabled(false);
    m_introSkipButton->SetActive(false);
    ListUtils::SetActive(m_introCutsceneBlackBars, false);
}

void UIHUD::OnStart()
{
    m_playerProfile = GameContext::Instance()->PlayerProfile;
    m_distanceBuilder.reserve(16);
    // Needed before SetDistance(0.0f) below, which appends it to the number.
    m_distancePostfix = Localisation::Translate("DISTANCE_POSTFIX");
    m_deathExitTriggerOverride.clear();
    m_worldManager->OnLevelLoaded.Add(this, &UIHUD::OnLevelLoaded);
    // Settled before SetKillCount and StartDailyMode below, which both depend on it.
    m_playingDailyMode = m_playerProfile->GetCurrentGameMode() == GameMode::Daily;

    m_pauseMenu->GetObject()->SetActive(false);
    m_skipDeathButton->SetActive(false);
    ShowGameOver(false);
    SetDistance(0.0f);
    if (m_playingDailyMode)
        SetKillCount(0);

    m_pendingCompletedChallenges.clear();
    m_numChallengesCompleted = 0;
    ListUtils::SetActive(m_challengeIconBackgrounds, false);

    StartWeaponPanel();
    StartDailyMode();
    StartEventMode();
    m_nufNodes->Refresh();
    m_characterData = CharacterDataManager::Current();
    OnInitialised.Raise();
}

void UIHUD::StartDailyMode()
{
    m_dailyProgressNode->SetActive(m_playingDailyMode);
    if (!m_playingDailyMode)
        return;
    m_currentKillCount = 0;
    m_dailyChallengesCompletedInitially = std::clamp(
        m_playerProfile->GetValue(ProfileKeys::DailyModeProgress).ToInt32(), 0, Constants::DailyModePrizesPerDay);
    const bool countsKills = m_playerProfile->GetValue(ProfileKeys::RunDailyModeKills);
    // Kills are the metric only if the profile asks for them and the competitive mode is off.
    m_progressMetricType =
        CompetitiveEndgameModeManager::IsEnabled() || !countsKills ? MetricType::Distance : MetricType::Kills;
    if (m_dailyChallengesCompletedInitially == Constants::DailyModePrizesPerDay)
        m_dailyProgressBarNode->SetActive(false);
    m_dailyChallengesAnimator->SetInt(DailyModeProgressChallengesCompletedInt, m_dailyChallengesCompletedInitially);
    m_dailyProgressBar->SetFillAmount(0.0f);
    // Differs from the count of 0 set above, so the next ShowKillCount writes the text even before
    // the first kill.
    m_previousKillCount = -1;
}

void UIHUD::StartEventMode()
{
    const bool isEvent = m_playerProfile->GetCurrentGameMode() == GameMode::Event;
    m_eventStageNameNode->SetActive(isEvent);
    if (isEvent)
        m_eventStageNameText->SetText(Localisation::TranslateWithParameter(
            "EVENTS_STAGE_NUMBER", GameContext::Instance()->SurvivalEventManager->EventProgress().CurrentStage() + 1));
}

void UIHUD::OnLevelLoaded(const LevelDefinition& level)
{
    if (m_debugLevelNameText)
        m_debugLevelNameText->SetText(level.Name());
    m_squadAbilityHUDButtons->InitSquadUI();
}

void UIHUD::OnEnable()
{
    SafeAreaHelper::SetiOSDeferredActionsOnBottom(true);
}

void UIHUD::OnDisable()
{
    SafeAreaHelper::SetiOSDeferredActionsOnBottom(false);
}

void UIHUD::OnUpdate()
{
    // Drawn here rather than in SetKillCount, so several kills in one frame change the text once.
    if (m_progressMetricType == MetricType::Kills)
        ShowKillCount();
}

// How far the run is

void UIHUD::SetDistance(float distance)
{
    if (m_progressMetricType != MetricType::Distance)
        return;
    const int metres = static_cast<int>(std::floor(distance));
    const LevelDefinitionHeader* level = m_worldManager->m_levelDefinitionHeader.get();
    // Flashes in the last stretch of a level that has an end: with m_finalDistance 50 and a scale
    // of 1, a distance of 50 flashes and 51 does not. Zero is left out, which also spares the
    // SetDistance(0.0f) in OnStart.
    if (metres != 0 && level && !level->IsLevelInfinite() &&
        m_finalDistance * m_worldManager->m_distanceScale >= static_cast<float>(metres))
        FlashMetric(m_arrivalColour);
    // Uses the unrounded distance and stands ahead of the early return, so the bar also moves
    // between whole metres.
    if (m_targetDistance > 0)
        m_dailyProgressBar->SetFillAmount(distance / static_cast<float>(m_targetDistance));
    // 12.1 and 12.9 both floor to 12, so the string is not built again.
    if (metres == m_activeDistanceValue)
        return;
    m_activeDistanceValue = metres;
    m_distanceBuilder.clear();
    Utils::FormatDistance(m_distanceBuilder, metres);
    m_distanceBuilder += m_distancePostfix;
    m_metricText->SetText(m_distanceBuilder);
}

void UIHUD::SetTimeRemaining(float timeRemaining)
{
    if (m_progressMetricType != MetricType::TimeRemaining)
        return;
    if (timeRemaining < m_warningTime)
        FlashMetric(m_flashColour);
    const int seconds = static_cast<int>(timeRemaining);
    if (seconds == m_activeTimeRemainingSeconds)
        return;
    m_activeTimeRemainingSeconds = seconds;
    // 125.7 seconds are cut to 125 and read as 02:05.
    m_metricText->SetText(StringUtils::Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
}

void UIHUD::ShowMetric(bool show)
{
    m_metricText->GetObject()->Parent()->SetActive(show); // the plate that it stands on
}

void UIHUD::FlashMetric(Colour colour)
{
    // The setters ask for this on each call while their condition holds, and restarting each time
    // would keep going back to the first colour. A flash under way therefore keeps its colours,
    // even if others are asked for.
    if (!m_metricFlash.Running())
        m_metricFlash = StartRoutine(Flash(m_metricText, colour, m_metricColour));
}

// Has no end of its own and alternates until the routine is stopped. The parameters are taken by
// value, so the routine has its own copies across the waits.
engine::Routine UIHUD::Flash(engine::Ref<engine::Graphic> graphic, Colour colour, Colour otherColour)
{
    for (;;)
    {
        graphic->SetColour(colour);
        co_await engine::Seconds(FlashInterval);
        graphic->SetColour(otherColour);
        co_await engine::Seconds(FlashInterval);
    }
}

void UIHUD::SetKillCount(int killCount)
{
    if (m_playingDailyMode)
        m_currentKillCount = killCount;
}

void UIHUD::ShowKillCount()
{
    if (m_currentKillCount == m_previousKillCount)
        return;
    m_previousKillCount = m_currentKillCount;
    m_metricText->SetText(StringUtils::FormatThousandSeperator(m_currentKillCount));
    if (m_targetKillCount <= 0)
        return;
    // The bar covers the stretch from the previous target to this one: between 50 and 80, 65 kills
    // are 15 of 30, or 0.5. Equal targets count as full, which avoids dividing by zero.
    const int goal = m_targetKillCount - m_previousTarget;
    const int done = m_currentKillCount - m_previousTarget;
    m_dailyProgressBar->SetFillAmount(goal == 0 ? 1.0f : static_cast<float>(done) / static_cast<float>(goal));
}

void UIHUD::SetTargetKillCount(int targetKills, int challengesCompleted)
{
    // Done ahead of the mode check, so both targets move on in any mode. The old target becomes
    // the start of the bar's next stretch.
    m_previousTarget = std::exchange(m_targetKillCount, targetKills);
    if (!m_playingDailyMode)
        return;
    if (challengesCompleted == Constants::DailyModePrizesPerDay)
        m_dailyProgressBar->SetFillAmount(1.0f);
    ShowDailyGoals(challengesCompleted);
}

void UIHUD::SetTargetDistance(int targetDistance, int challengesCompleted)
{
    // A negative target is stored but leaves the goals as they are; 0 updates the goals, yet gives
    // the bar nothing to fill towards.
    m_targetDistance = targetDistance;
    if (targetDistance >= 0)
        ShowDailyGoals(challengesCompleted);
}

void UIHUD::ShowDailyGoals(int challengesCompleted)
{
    if (m_dailyChallengesCompletedInitially < Constants::DailyModePrizesPerDay)
        m_dailyChallengesAnimator->SetInt(DailyModeProgressChallengesCompletedInt, challengesCompleted);
}

// Challenges

void UIHUD::ShowChallengeComplete(const ChallengeDefinition& challenge)
{
    if (m_preventGoalCompleteAnimations)
        return;
    // Queued before the routine starts, as ShowChallenges takes the front without asking whether
    // there is one.
    m_pendingCompletedChallenges.push_back(challenge);
    if (!m_challengeToasts.Running())
        m_challengeToasts = StartRoutine(ShowChallenges());
}

engine::Routine UIHUD::ShowChallenges()
{
    for (;;)
    {
        const ChallengeDefinition challenge = std::move(m_pendingCompletedChallenges.front());
        m_pendingCompletedChallenges.pop_front();
        // Has to be a valid index into both icon lists. The count goes up after the toast, so the
        // next one gets the next place.
        const auto place = static_cast<size_t>(m_numChallengesCompleted);
        if (const ChallengeSprite* icon = m_challengeSprites->FindByChallenge(challenge))
            for (const auto& image :
                 {m_challengeIcon, m_challengeIconBackgrounds[place], m_challengeIconForegrounds[place]})
                image->SetSprite(icon->m_challengeSprite.get());
        m_challengeDescription->SetText(challenge.GetTranslatedDescription());
        m_challengeAnimator->SetBool("ChallengeAchieved", true);
        Audio::PlaySoundEvent(Audio::GameChallengeComplete);
        co_await engine::Seconds(m_challengeCompleteDisplayLength);

        m_challengeAnimator->SetBool("ChallengeAchieved", false);
        // The animator reports when the toast is gone; the icon joins the row after that.
        co_await engine::Until([this] { return !m_challengeAnimator->GetBool("ChallengeCompleteOn"); });
        m_challengeIconBackgrounds[place]->GetObject()->SetActive(true);
        ++m_numChallengesCompleted;
        // Whatever came in during the toast follows after a pause. With nothing left the routine
        // ends, and the next ShowChallengeComplete starts a new one.
        if (m_pendingCompletedChallenges.empty())
            co_return;
        co_await engine::Seconds(PauseBetweenToasts);
    }
}

// Controls, and the struggle for life

void UIHUD::SetInputState(bool state, float delay)
{
    // A newer call replaces a waiting one. Without this, switching on with a delay of 2 and then
    // off at once would still bring the controls back after 2 seconds.
    StopRoutine(m_delayedInputState);
    if (delay > 0.0f)
        m_delayedInputState = StartRoutine(SetInputStateLater(state, delay));
    else
        m_inputNode->SetActive(state);
}

engine::Routine UIHUD::SetInputStateLater(bool state, float delay)
{
    co_await engine::Seconds(delay);
    m_inputNode->SetActive(state);
}

void UIHUD::ShowRightHandInputButtons(bool showRightHandButtons)
{
    m_rightHandButtons->SetActive(showRightHandButtons);
    m_leftHandButtons->SetActive(!showRightHandButtons);
    m_bossHealthBar->SetSide(!showRightHandButtons);
    PlaceMirroredParts(m_mirroredParts, showRightHandButtons);
    PlaceMirroredParts(m_partsOfOtherHand, !showRightHandButtons);
}

void UIHUD::PlaceMirroredParts(const Refs<engine::RectTransform>& parts, bool onTheRight)
{
    const float side = onTheRight ? 1.0f : 0.0f;
    for (const auto& part : parts)
    {
        const engine::Vector2 position = part->AnchoredPosition();
        part->SetAnchors({side, part->AnchorMin().y}, {side, part->AnchorMax().y});
        part->SetPivot({side, part->Pivot().y});
        // An offset of 40 becomes -40 on the right and 40 on the left whatever its sign was, so
        // placing the same side twice changes nothing.
        part->SetAnchoredPosition({onTheRight ? -std::fabs(position.x) : std::fabs(position.x), position.y});
    }
}

void UIHUD::ShowPauseButton(bool show)
{
    m_offersPause = show;
    UpdatePauseButton();
}

void UIHUD::LeaveOutPauseButton(bool leaveOut)
{
    // Hides just the button; MayPause does not look at this flag.
    m_leavesOutPauseButton = leaveOut;
    UpdatePauseButton();
}

/// A run that stands still is not paused again, and what ends meanwhile offers no pause afterwards.
bool UIHUD::MayPause() const
{
    return m_offersPause && !IsTimeHeld();
}

void UIHUD::UpdatePauseButton() const
{
    // Works from the state at the time of the call, so it has to run again for the button to
    // follow when time is held or released.
    m_pauseButton->SetActive(MayPause() && !m_leavesOutPauseButton);
}

void UIHUD::ShowLastChanceUI(bool show)
{
    m_lastChanceNode->GetObject()->SetActive(show);
    // After the struggle, the pause is offered again only if the player is still alive.
    ShowPauseButton(!show && GameContext::Instance()->PlayerDeath->IsAlive());
}

void UIHUD::ShowShankIcon(bool show)
{
    m_lastChanceNode->SetEnabled(show);
    m_lifesaverIcons->SetEnabled(show);
}

void UIHUD::ShowSquadSaveIcon(bool show)
{
    m_squadSaveIcon->SetActive(show);
}

void UIHUD::AnimateSquadSaveUsage()
{
    if (m_squadSaveIcon->ActiveInHierarchy())
        m_squadSaveAnimator->SetTrigger("SquadSaveActivated");
}

// For trying out

void UIHUD::DebugToggleHUD()
{
    DebugEnableHUD(!m_UI->ActiveSelf());
}

void UIHUD::DebugEnableHUD(bool show)
{
    m_UI->SetActive(show);
    // Overwrites m_offersPause, so MayPause follows the switch as well.
    ShowPauseButton(show);
    m_squadAbilityHUDButtons->SetAbilityButtonsState(show);
}
