/*
 * Finds rewards by their ID and prizes by their type, and lists a reward's prizes as text. Lookups
 * return plain pointers, which leave ownership with the database and the reward.
 */
#include "content/economy/RewardsDatabase.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void RewardDefinition::Describe(TypeBuilder<RewardDefinition>& type)
{
    type.Field("m_rewardID", &RewardDefinition::m_rewardID).Field("m_prizes", &RewardDefinition::m_prizes);
}

void RewardsDatabase::Describe(TypeBuilder<RewardsDatabase>& type)
{
    type.Field("m_rewardDefinitions", &RewardsDatabase::m_rewardDefinitions);
}

const Prize* RewardDefinition::GetPrize(PrizeType type) const
{
    // Each entry is dereferenced unchecked, so m_prizes must not hold null pointers.
    const auto found =
        std::ranges::find_if(m_prizes, [type](const std::shared_ptr<Prize>& prize) { return prize->m_type == type; });
    return found != m_prizes.end() ? found->get() : nullptr;
}

std::string RewardDefinition::GetPrizeAsString() const
{
    std::string text;
    // Prizes with an empty ID are left out without a stray comma: "A", "" and "B" give "A, B".
    for (const std::shared_ptr<Prize>& prize : m_prizes)
        if (const std::string id = prize->GetTrackingID(); !id.empty())
            text += (text.empty() ? "" : ", ") + id;
    return text;
}

const RewardDefinition* RewardsDatabase::GetRewardDefinition(std::string_view rewardID) const
{
    // Among equal IDs the first wins, and the pointer holds until the list changes.
    const auto found = std::ranges::find(m_rewardDefinitions, rewardID, &RewardDefinition::m_rewardID);
    return found != m_rewardDefinitions.end() ? &*found : nullptr;
}
