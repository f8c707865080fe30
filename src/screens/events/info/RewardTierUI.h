#pragma once

#include "engine/controls/Images.h"
#include "online/orbalt/services/Reward.h"

#include <vector>

class EventDefinition;
class LeaderboardTierIcons;
class RewardPrizeUI;
class SmartText;

/// What an event pays to a band of ranks.
class RewardTierUI : public engine::Component
{
    ENGINE_TYPE(RewardTierUI, engine::Component)

public:
    /// Tiers count from 0, the best; the last is open below. Without an event the present one counts.
    void Init(const Brenzo::Orbalt::Services::Reward& reward, int tierNum, bool isLast, const EventDefinition* event);
    /// Outlines the player's own.
    void SetSelect(bool select) const;

private:
    engine::Ref<engine::SpriteImage> m_tierBadge; // optional
    engine::Ref<LeaderboardTierIcons> m_tierIcons;
    engine::Ref<SmartText> m_tierRanksText; // optional
    std::vector<engine::Ref<RewardPrizeUI>> m_prizeUI;
    engine::Ref<engine::SceneObject> m_regularFrame;  // optional
    engine::Ref<engine::SceneObject> m_selectedFrame; // optional
};
