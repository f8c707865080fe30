#pragma once

#include "engine/assets/Asset.h"
#include "profile/prizes/Prize.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Prizes that are given together.
class RewardDefinition
{
    ENGINE_RECORD(RewardDefinition)

public:
    /// The first prize of this type; none without one.
    const Prize* GetPrize(PrizeType type) const;
    /// "PremiumCurrency_50, Grenade_2", for analytics.
    std::string GetPrizeAsString() const;

    std::string m_rewardID;
    std::vector<std::shared_ptr<Prize>> m_prizes; // in the order in which they are shown
};

class RewardsDatabase : public engine::DataAsset
{
    ENGINE_TYPE(RewardsDatabase, engine::DataAsset)

public:
    const RewardDefinition* GetRewardDefinition(std::string_view rewardID) const; // none when unknown

    std::vector<RewardDefinition> m_rewardDefinitions;
};
