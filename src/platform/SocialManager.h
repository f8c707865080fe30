#pragma once

#include "base/Enum.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "platform/GamesService.h"
#include "platform/SocialGoalInfo.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class SocialGoalDatabase;

/// Tells the games service how far the player has come with each goal.
class SocialAchievements : public engine::Component
{
    ENGINE_TYPE(SocialAchievements, engine::Component)

public:
    void ShowAchievements() const;
    void HandleAchievementsLoaded(std::vector<ServiceAchievement> achievements);
    bool AchievementsLoaded() const { return m_achievements.has_value(); }
    /// None for one that the service did not name.
    const ServiceAchievement* GetAchievement(std::string_view id) const;
    bool GetAchievementCompleted(std::string_view id) const;
    double GetAchievementProgress(std::string_view id) const;
    /// What was reached stays, also when the count is lower now.
    void ProcessAchievements();
    void DebugSetAchievementsAlmostComplete() const;

private:
    engine::Ref<SocialGoalDatabase> m_socialGoalDatabase;
    std::optional<std::vector<ServiceAchievement>> m_achievements;
};

class SocialLeaderBoards : public engine::Component
{
    ENGINE_TYPE(SocialLeaderBoards, engine::Component)

public:
    enum class LeaderboardTypes : int32_t
    {
        DailyDistance,
        DailyKills,
    };
    ENUM_NAMES_IN_CLASS(LeaderboardTypes, DailyDistance, DailyKills)

    struct LeaderboardInfo : SocialDataEntry
    {
        ENGINE_RECORD(LeaderboardInfo, SocialDataEntry)

        LeaderboardTypes m_type = LeaderboardTypes::DailyDistance;
    };

    void ShowLeaderboard() const;
    void ReportScore(LeaderboardTypes type, int64_t score) const;
    /// The service's name for a board; empty when there is none.
    std::string GetEntry(LeaderboardTypes type) const;

private:
    std::vector<LeaderboardInfo> m_leaderBoardEntries;
};

/// The player's account with the games service. The game never asks for one.
class SocialManager : public engine::Component
{
    ENGINE_TYPE(SocialManager, engine::Component)

public:
    const SocialAchievements* Achievements() const { return m_achievements.get(); }
    const SocialLeaderBoards* Leaderboards() const { return m_leaderboards.get(); }
    bool Authenticated() const { return m_authenticated; }
    engine::Event<> OnAuthenticated;

    bool IsSignedIn() const { return false; }
    void SignIn() {}
    void SignOut() { m_authenticated = false; }
    /// The service has answered a sign-in.
    void HandleAuthenticated(bool success);

    // The service's own screens
    void ShowLeaderboard() const;
    void ShowAchievements() const;
    void ShowCloudSaves() const {}

protected:
    void OnStart() override;

private:
    void OnPhaseChanged(std::string_view phase, bool booting, std::string_view scene);

    engine::Ref<SocialAchievements> m_achievements;
    engine::Ref<SocialLeaderBoards> m_leaderboards;
    bool m_authenticated = false;
};
