#include "content/challenges/ChallengeRewardDefinition.h"

#include "engine/types/TypeBuilder.h"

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
