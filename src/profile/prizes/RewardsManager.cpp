#include "profile/prizes/RewardsManager.h"

#include "content/GameBalancingManager.h"
#include "content/economy/RewardsDatabase.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"

void RewardsManager::OnCreate()
{
    engine::SurviveSceneLoads(GetObject());
    if (const auto game = GameContext::Instance())
        game->RewardsManager = this;
}

const RewardsDatabase* RewardsManager::Rewards() const
{
    const auto game = GameContext::Instance();
    return game && game->BalancingManager ? game->BalancingManager->Rewards() : nullptr;
}

void RewardsManager::ProcessReward(std::string_view rewardID, PurchaseCategory)
{
    const RewardsDatabase* rewards = Rewards();
    ProcessReward(rewards ? rewards->GetRewardDefinition(rewardID) : nullptr, IncrementContext::IAP);
}

void RewardsManager::ProcessReward(const RewardDefinition* reward, IncrementContext context)
{
    if (!reward)
    {
        engine::Log::Plain("RewardsManager: No Reward Found");
        return;
    }
    engine::Log::Plain("RewardsManager: Processing " + reward->m_rewardID);
    for (const std::shared_ptr<Prize>& prize : reward->m_prizes)
    {
        engine::Log::Plain("RewardsManager: prize " + base::EnumToText(prize->m_type));
        prize->AddToProfile(context);
    }
    CloudSaveManager::Save();
}
