#pragma once

#include "engine/assets/Asset.h"

#include <vector>

/// What a completed challenge of the story pays, in premium currency.
class ChallengeRewardDefinition : public engine::DataAsset
{
    ENGINE_TYPE(ChallengeRewardDefinition, engine::DataAsset)

public:
    struct StageRewardData
    {
        ENGINE_RECORD(StageRewardData)

        int RegularGoldReward = 0;
        int EliteGoldReward = 0;
    };

    /// Stages beyond either end get the first or last reward.
    int GetStoryChallengeReward(int stageIndex, bool elite) const;
    /// Pays out a challenge of the run that just ended.
    void ApplySingleReward(int stageIndex, int challengeIndex, bool elite) const;
    /// The same for so many at once, in place of what the run has earned before.
    void ApplyRewards(int stageIndex, int count, bool elite) const;

    std::vector<StageRewardData> m_stageRewards; // by stage; at least one
};
