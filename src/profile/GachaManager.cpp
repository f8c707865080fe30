/*
 * Reads prize definitions from the balancing data, and picks the soft currency multiplier by the
 * story progress in the profile.
 */
#include "profile/GachaManager.h"

#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"

#include <algorithm>

const std::vector<GachaAmmoDefinition>& GachaManager::GetGachaAmmoDefinitions() const
{
    return GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions;
}

float GachaManager::GetSoftCurrencyStoryMultiplier() const
{
    const auto game = GameContext::Instance();
    const auto& multipliers = game->BalancingManager->GachaDefinitions()->m_storyProgressSoftCurrencyMultipliers;
    if (multipliers.empty())
        return 0.0f;
    const auto chapters = static_cast<size_t>(game->PlayerProfile->GetLastCompleteChapter());
    // Progress beyond the list uses its last entry: with 3 multipliers, 5 complete chapters read
    // index 2.
    return multipliers[std::min(chapters, multipliers.size() - 1)];
}
