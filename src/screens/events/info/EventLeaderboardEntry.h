#pragma once

#include "engine/controls/Images.h"
#include "online/orbalt/services/LeaderboardService.h"

#include <optional>

class LeaderboardTierIcons;
class SmartText;

/// A line of a leaderboard: rank, name and score; where a tier begins, its badge.
class EventLeaderboardEntry : public engine::Component
{
    ENGINE_TYPE(EventLeaderboardEntry, engine::Component)

public:
    using LeaderboardScore = Brenzo::Orbalt::Services::LeaderboardScore;

    void ShowLoading() const;
    void Init(const LeaderboardScore& score);
    /// The player may have got another name since.
    void RefreshAlias() const;
    /// From 0, the best. Below 0 there is none to show.
    void ShowTier(int tier) const;
    void HideTier() const { ShowTier(-1); }

    static bool IsPlayers(const LeaderboardScore& score);
    /// As its owner is called now, ready for a label.
    static std::string AliasOf(const LeaderboardScore& score);

private:
    static std::string ScoreSuffix();

    engine::Ref<SmartText> m_aliasText;
    engine::Ref<SmartText> m_rankText;
    engine::Ref<SmartText> m_scoreText;
    engine::Ref<engine::SpriteImage> m_tierBadge;  // optional
    engine::Ref<engine::SpriteImage> m_pointsIcon; // optional
    engine::Ref<LeaderboardTierIcons> m_tierIcons;

    std::optional<LeaderboardScore> m_scoreEntry;
};
