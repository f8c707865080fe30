/*
 * Drives a developers' page for the daily mode: it shows the player's score, lists the stages in a
 * dropdown, and offers methods that change the weekly goals, send scores and prepare the popup for
 * an ended day. OnEnable takes the definitions from the balance data, which has to happen before
 * the dropdown is filled. Goal changes go through DebugManager into the profile and are read back
 * for the label, while scores go straight to DailyModeManager. OnUpdate polls the score, so the
 * score methods leave its label alone.
 */
#include "devtools/pages/DailyCarnagePageDebug.h"

#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "devtools/menu/DebugTexts.h"
#include "devtools/pages/DebugManager.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/daily/DailyModeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/daily/DailyEndedPopup.h"

void DailyCarnagePageDebug::Describe(engine::TypeBuilder<DailyCarnagePageDebug>& type)
{
    using Self = DailyCarnagePageDebug;
    // The names are plain text and do not follow when a member is renamed. m_dailyDefinitions is
    // left out because OnEnable fills it.
    type.Field("m_goalsTrackingText", &Self::m_goalsTrackingText)
        .Field("m_dailyOverrideDropdown", &Self::m_dailyOverrideDropdown)
        .Field("m_leaderboardScore", &Self::m_leaderboardScore)
        .Method("AddWeeklyGoalProgress", &Self::AddWeeklyGoalProgress)
        .Method("SetWeeklyGoalProgres", &Self::SetWeeklyGoalProgres)
        .Method("SetDaily", &Self::SetDaily)
        .Method("UpdateDropdownDisplay", &Self::UpdateDropdownDisplay)
        .Method("PostScore", &Self::PostScore)
        .Method("RefreshScore", &Self::RefreshScore)
        .Method("ClearCachedScore", &Self::ClearCachedScore)
        .Method("TestDailyEndedPopup", &Self::TestDailyEndedPopup)
        .Method("TestCycleDailyEndedPopup", &Self::TestCycleDailyEndedPopup)
        .Method("TestCachedDailyEndedPopup", &Self::TestCachedDailyEndedPopup)
        .Method("UpdateDailyNameText", &Self::UpdateDailyNameText)
        .Method("IncrementDailyOffset", &Self::IncrementDailyOffset)
        .Method("LaunchOffer", &Self::LaunchOffer)
        .Method("ToggleDebugLeaderboard", &Self::ToggleDebugLeaderboard);
}

void DailyCarnagePageDebug::OnEnable()
{
    const auto balance = GameContext::Exists() ? GameContext::Instance()->BalancingManager : nullptr;
    // Without balance data the page keeps the definitions and options it had.
    if (!balance)
        return;
    m_dailyDefinitions = balance->DailyModeDefinitions();
    PopulateDailyOverrideDropdown();
}

void DailyCarnagePageDebug::OnUpdate()
{
    // The score may not be there yet; the label then shows "..." until a later update finds one.
    const auto* score = DailyModeManager::Exists() ? DailyModeManager::Instance()->PlayerScore() : nullptr;
    DebugTexts::Show(m_leaderboardScore,
                     "Player Score: " + (score ? std::to_string(score->Score) : std::string("...")));
}

void DailyCarnagePageDebug::PopulateDailyOverrideDropdown()
{
    if (!m_dailyOverrideDropdown)
    {
        engine::Log::Error("ERROR: No daily override dropdown reference could be found. Check the DailyCarnage debug "
                           "menu prefab.");
        return;
    }
    // "None" takes index 0, so the definition at i sits at option i + 1: three days give four
    // options, and the last day is option 3.
    std::vector<std::string> names = {"None"};
    for (const DailyModeDefinition& day : m_dailyDefinitions->m_definitions)
        names.push_back(day.m_stageName);
    m_dailyOverrideDropdown->SetOptions(std::move(names));
}

void DailyCarnagePageDebug::AddWeeklyGoalProgress(int amount)
{
    // The manager can exist while its daily part is still null, because DebugManager adds its
    // parts only in OnStart.
    if (auto* manager = DebugManager::Instance(); manager && manager->DailyCarangeManager())
        manager->DailyCarangeManager()->IncrementWeeklyGoals(amount);
    ShowGoals();
}

void DailyCarnagePageDebug::SetWeeklyGoalProgres(int amount)
{
    if (auto* manager = DebugManager::Instance(); manager && manager->DailyCarangeManager())
        manager->DailyCarangeManager()->SetWeeklyGoals(amount);
    ShowGoals();
}

void DailyCarnagePageDebug::ShowGoals() const
{
    // Reads the total back from the profile instead of showing the amount asked for, so the label
    // is right even when no manager was there to change it. It is refreshed only after a goal
    // method has run, not when the page opens.
    if (const auto profile = GameContext::Instance()->PlayerProfile)
        DebugTexts::Show(m_goalsTrackingText,
                         "Total Weekly Goals:" + profile->GetValue(ProfileKeys::DailyModeGoalsEarned).ToString());
}

void DailyCarnagePageDebug::SetDaily(int /*index*/)
{
    if (m_dailyDefinitions)
        engine::Log::Plain("SetDaily was called");
}

void DailyCarnagePageDebug::UpdateDropdownDisplay()
{
    m_dailyOverrideDropdown->SetValueSilently(m_dailyOverrideDropdown->Value());
}

void DailyCarnagePageDebug::PostScore()
{
    // Sends the best number of kills kept in the profile, not the score that the label shows.
    const int best = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::DailyModeKillsHighScore);
    DailyModeManager::Instance()->SubmitPlayerScore(best, {});
}

void DailyCarnagePageDebug::RefreshScore()
{
    DailyModeManager::Instance()->GetDailyEvents();
}

void DailyCarnagePageDebug::ClearCachedScore()
{
    // The profile's record goes to 0 as well; otherwise the next PostScore would send the old best
    // again.
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::DailyModeKillsHighScore, 0);
    DailyModeManager::Instance()->SubmitPlayerScore(0, {});
}

void DailyCarnagePageDebug::FakeDailyEnded(bool cycle)
{
    // Only sets flags that all of DailyEndedPopup shares and opens nothing itself. Writing cycle
    // each time also ends a cycling test that was started before.
    DailyEndedPopup::FakeDebugFlag = true;
    DailyEndedPopup::HasBeenSet = true;
    DailyEndedPopup::CycleDebugFlag = cycle;
}

void DailyCarnagePageDebug::TestCachedDailyEndedPopup()
{
    DailyModeManager::Instance()->CheckForDailyEnded();
}
