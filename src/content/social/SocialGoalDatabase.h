/*
 * Two data assets that hold one list each, of SocialGoalInfo and of SocialQuestInfo; the lists
 * share a member name but not a type.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "platform/SocialGoalInfo.h"

#include <vector>

/// The achievements of the game.
class SocialGoalDatabase : public engine::DataAsset
{
    ENGINE_TYPE(SocialGoalDatabase, engine::DataAsset)

public:
    std::vector<SocialGoalInfo> m_socialGoalData;
};

class SocialQuestDatabase : public engine::DataAsset
{
    ENGINE_TYPE(SocialQuestDatabase, engine::DataAsset)

public:
    std::vector<SocialQuestInfo> m_socialGoalData;
};
