/*
 * Links the goals counted in the player's profile with the achievements and leaderboards of the
 * phone's games service. Once the menu phase is reached, SocialManager has SocialAchievements
 * raise the progress in its held list, which HandleAchievementsLoaded must have filled before.
 * Scores take another path: a board's type is looked up in the described entries, and the
 * service's name for it goes out with the score. Where the user has no games service, showing,
 * reporting and processing do nothing.
 */
#include "platform/SocialManager.h"

#include "content/social/SocialGoalDatabase.h"
#include "core/log/Log2.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

#include <algorithm>
#include <ranges>

void SocialAchievements::Describe(engine::TypeBuilder<SocialAchievements>& type)
{
    type.Field("m_socialGoalDatabase", &SocialAchievements::m_socialGoalDatabase);
}

void SocialAchievements::ShowAchievements() const
{
    if (PhoneGamesService* service = PhoneGamesService::OfUser())
        service->ShowAchievements();
}

void SocialAchievements::HandleAchievementsLoaded(std::vector<ServiceAchievement> achievements)
{
    // Replaces the whole list, so pointers that GetAchievement gave out before must not be used
    // afterwards. An empty list still counts as loaded.
    m_achievements = std::move(achievements);
}

const ServiceAchievement* SocialAchievements::GetAchievement(std::string_view id) const
{
    if (!m_achievements)
        return nullptr;
    const auto found = std::ranges::find(*m_achievements, id, &ServiceAchievement::id);
    return found != m_achievements->end() ? &*found : nullptr;
}

bool SocialAchievements::GetAchievementCompleted(std::string_view id) const
{
    const ServiceAchievement* achievement = GetAchievement(id);
    return achievement && achievement->completed;
}

double SocialAchievements::GetAchievementProgress(std::string_view id) const
{
    const ServiceAchievement* achievement = GetAchievement(id);
    // An unknown name and an achievement not yet begun both read as 0.0; GetAchievement tells them
    // apart.
    return achievement ? achievement->percentCompleted : 0.0;
}

void SocialAchievements::ProcessAchievements()
{
    if (!PhoneGamesService::OfUser() || !m_socialGoalDatabase || !m_achievements)
        return;
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    for (const SocialGoalInfo& goal : m_socialGoalDatabase->m_socialGoalData)
    {
        // The match is on the service's name, and the iterator must be compared with the end
        // before it is read. Goals that are disabled, unknown to the service or already completed
        // are left alone.
        const auto achievement = std::ranges::find(*m_achievements, goal.m_playServiceID, &ServiceAchievement::id);
        if (goal.IsEnabled() && achievement != m_achievements->end() && !achievement->completed)
            achievement->percentCompleted =
                std::max<double>(achievement->percentCompleted, goal.GetPercentageComplete(profile));
    }
}

void SocialAchievements::DebugSetAchievementsAlmostComplete() const
{
    if (!PhoneGamesService::OfUser() || !m_socialGoalDatabase)
        return;
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Runs backwards so that, where goals share a profile key, the earliest in the database is
    // written last. With counts of 10 and then 50 on one key, 49 is written first and 9 after it.
    for (const SocialGoalInfo& goal : m_socialGoalDatabase->m_socialGoalData | std::views::reverse)
        if (goal.IsEnabled() && !goal.GetProfileID().empty())
            profile.SetValue(goal.GetProfileID(), goal.m_goalCount - 1);
    profile.Flush();
}

void SocialLeaderBoards::LeaderboardInfo::Describe(engine::TypeBuilder<LeaderboardInfo>& type)
{
    type.Field("m_type", &LeaderboardInfo::m_type);
}

void SocialLeaderBoards::Describe(engine::TypeBuilder<SocialLeaderBoards>& type)
{
    type.Field("m_leaderBoardEntries", &SocialLeaderBoards::m_leaderBoardEntries);
}

void SocialLeaderBoards::ShowLeaderboard() const
{
    if (PhoneGamesService* service = PhoneGamesService::OfUser())
        service->ShowLeaderboards();
}

void SocialLeaderBoards::ReportScore(LeaderboardTypes type, int64_t score) const
{
    if (PhoneGamesService* service = PhoneGamesService::OfUser())
        service->ReportScore(score, GetEntry(type), [](bool) {});
}

std::string SocialLeaderBoards::GetEntry(LeaderboardTypes type) const
{
    const auto found = std::ranges::find(m_leaderBoardEntries, type, &LeaderboardInfo::m_type);
    // The first entry of that type wins if there are several.
    return found != m_leaderBoardEntries.end() ? found->m_playServiceID : "";
}

void SocialManager::Describe(engine::TypeBuilder<SocialManager>& type)
{
    type.Field("m_achievements", &SocialManager::m_achievements)
        .Field("m_leaderboards", &SocialManager::m_leaderboards);
}

void SocialManager::OnStart()
{
    GameContext::Instance()->UIManager->OnPhaseChangeEnd.Add(this, &SocialManager::OnPhaseChanged);
}

void SocialManager::OnPhaseChanged(std::string_view phase, bool, std::string_view)
{
    if (phase == Constants::MenuPhaseName && m_achievements)
        m_achievements->ProcessAchievements();
}

void SocialManager::HandleAuthenticated(bool success)
{
    Log2::Log(LogLevel::Info, Log2::Platform, "SocialManager: HandleAuthenticated {0}", success);
    // Each answer is noted in the profile, failures and repeated successes included, so this
    // stands before the early return.
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::GooglePlayLoginStatus, success ? 1 : 0);
    if (!success || m_authenticated)
        return;
    // Set before the event is raised, so that a listener that asks Authenticated() gets true and a
    // nested call returns early.
    m_authenticated = true;
    OnAuthenticated.Raise();
}

void SocialManager::ShowLeaderboard() const
{
    if (m_leaderboards)
        m_leaderboards->ShowLeaderboard();
}

void SocialManager::ShowAchievements() const
{
    if (m_achievements)
        m_achievements->ShowAchievements();
}
