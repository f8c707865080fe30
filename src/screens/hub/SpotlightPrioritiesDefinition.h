#pragma once

#include "engine/assets/Asset.h"
#include "ui/tabbar/SpotlightModes.h"

#include <compare>
#include <vector>

/// How far the player is with a play mode.
enum class SpotlightModeStates : int32_t
{
    Locked,
    Playing,
    New,
    Completed,
    Rewards,
    NufOverride,    // a new player is kept to it
    OnlineOverride, // the backend gives it a weight
};
ENUM_NAMES(SpotlightModeStates, Locked, Playing, New, Completed, Rewards, NufOverride, OnlineOverride)

/// What makes a mode worth the hub's spotlight: the weight of its state, added to a priority of its own.
class SpotlightPrioritiesDefinition : public engine::DataAsset
{
    ENGINE_TYPE(SpotlightPrioritiesDefinition, engine::DataAsset)

public:
    struct SpotlightPriority
    {
        ENGINE_RECORD(SpotlightPriority)

        SpotlightModes SpotlightMode = SpotlightModes::Story;
        int BasePriority = 1;
        bool IgnoreIfNotVIP = false;
    };
    struct WeightedSpotlight
    {
        std::weak_ordering operator<=>(const WeightedSpotlight& other) const
        {
            return SpotlightWeight <=> other.SpotlightWeight;
        }

        SpotlightPriority SpotlightModePriority;
        int SpotlightWeight = 0;
    };

    int m_lockedWeight = 0; // stands alone
    int m_newWeight = 7;
    int m_playingWeight = 5;
    int m_completedWeight = 0;
    int m_rewardsWeight = 6;
    int m_NufOverrideWeight = 10;
    int m_onlineOverrideWeight = 10;                      // the backend's own number counts instead
    std::vector<SpotlightPriority> m_spotlightPriorities; // among equals the first wins
};
