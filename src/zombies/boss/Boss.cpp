/*
 * Registers the boss's parts as named fields and picks the entry of a per-difficulty list that
 * matches the selected event tier.
 */
#include "zombies/boss/Boss.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "zombies/boss/BossAbilityHandler.h"
#include "zombies/boss/BossFightAudio.h"
#include "zombies/boss/BossHealth.h"
#include "zombies/boss/BossMovement.h"
#include "zombies/boss/BossStateManager.h"

#include <algorithm>

void Boss::Describe(engine::TypeBuilder<Boss>& type)
{
    type.Field("m_stateManager", &Boss::m_stateManager)
        .Field("m_health", &Boss::m_health)
        .Field("m_abilityHandler", &Boss::m_abilityHandler)
        .Field("m_movement", &Boss::m_movement)
        .Field("m_model", &Boss::m_model)
        .Field("m_dialogueAudio", &Boss::m_dialogueAudio);
}

int Boss::ValueOfDifficulty(const std::vector<int>& values)
{
    const int last = static_cast<int>(values.size()) - 1;
    // An empty list gives last = -1, and std::clamp is undefined when its upper bound is below the
    // lower.
    if (last < 0)
        return 0;
    const auto game = GameContext::Instance();
    const int tier = game->SurvivalEventManager ? game->SurvivalEventManager->SelectedDifficultyTierIndex() : 0;
    // A tier beyond the list takes the last value: with three values, tier 5 reads index 2.
    return values[static_cast<size_t>(std::clamp(tier, 0, last))];
}
