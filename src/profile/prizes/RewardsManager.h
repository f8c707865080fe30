#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "profile/money/IncrementContext.h"
#include "profile/money/PurchaseCategory.h"

#include <string_view>

class RewardDefinition;
class RewardsDatabase;

/// Hands out what belongs together: the prizes of a purchase, or those that the backend grants.
class RewardsManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(RewardsManager, engine::Component)

public:
    /// None before there is balance data.
    const RewardsDatabase* Rewards() const;
    /// By its name in the database. It is the same after purchases of any size.
    void ProcessReward(std::string_view rewardID, PurchaseCategory purchaseCategory = PurchaseCategory::None);
    /// None gives nothing.
    void ProcessReward(const RewardDefinition* reward, IncrementContext context);

    /// How many goals of the day are reached, once the results of a daily run are shown.
    engine::Event<int> OnDailyRunCompleted;

protected:
    void OnCreate() override;
};
