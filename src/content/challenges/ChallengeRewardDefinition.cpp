#include "content/challenges/ChallengeRewardDefinition.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"

#include <algorithm>

using engine::TypeBuilder;

void ChallengeRewardDefinition::StageRewardData::Describe(TypeBuilder<StageRewardData>& type)
{
    type.Field("RegularGoldReward", &StageRewardData::RegularGoldReward)
        .Field("EliteGoldReward", &StageRewardData::EliteGoldReward);
}

void ChallengeRewardDefinition::Describe(TypeBuilder<ChallengeRewardDefinition>& type)
{
    type.Field("m_stageRewards", &ChallengeRewardDefinition::m_stageRewards);
}

int ChallengeRewardDefinition::GetStoryChallengeReward(int stageIndex, bool elite) const
{
    const int last = static_cast<int>(m_stageRewards.size()) - 1;
    const StageRewardData& reward = m_stageRewards[static_cast<size_t>(std::clamp(stageIndex, 0, last))];
    return elite ? reward.EliteGoldReward : reward.RegularGoldReward;
}

void ChallengeRewardDefinition::ApplySingleReward(int stageIndex, int challengeIndex, bool elite) const
{
    const int reward = GetStoryChallengeReward(stageIndex, elite);
    const auto game = GameContext::Instance();
    game->CurrencyHandler->Increment(CurrencyType::Premium, reward, IncrementContext::StoryRun, false,
                                     {std::to_string(stageIndex), std::to_string(challengeIndex)});
    game->PlayerProfile->IncrementValue(ProfileKeys::RunGoldEarnt, reward, IncrementContext::NotRelevant);
}

void ChallengeRewardDefinition::ApplyRewards(int stageIndex, int count, bool elite) const
{
    const int reward = count * GetStoryChallengeReward(stageIndex, elite);
    const auto game = GameContext::Instance();
    game->CurrencyHandler->Increment(CurrencyType::Premium, reward, IncrementContext::StoryRun, false);
    game->PlayerProfile->SetValue(ProfileKeys::RunGoldEarnt, reward);
}
