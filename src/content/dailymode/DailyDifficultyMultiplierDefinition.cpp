/*
 * Looks up the multipliers for a number of goals reached, from a list of entries whose fields are
 * registered here.
 */
#include "content/dailymode/DailyDifficultyMultiplierDefinition.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

void DailyDifficultyMultiplierDefinition::Entry::Describe(engine::TypeBuilder<Entry>& type)
{
    type.Field("SkullsEarnt", &Entry::SkullsEarnt)
        .Field("ZombieSpawnDelayMultiplier", &Entry::ZombieSpawnDelayMultiplier)
        .Field("ZombieClumpChanceMultiplier", &Entry::ZombieClumpChanceMultiplier);
}

void DailyDifficultyMultiplierDefinition::Describe(engine::TypeBuilder<DailyDifficultyMultiplierDefinition>& type)
{
    type.Field("m_entries", &DailyDifficultyMultiplierDefinition::m_entries);
}

const DailyDifficultyMultiplierDefinition::Entry* DailyDifficultyMultiplierDefinition::GetCurrentMulitplier(
    int skullsEarnt) const
{
    // Only an equal number matches, with no falling back to a lower one: with entries for 1 and 3,
    // asking for 2 gives null. Entries may stand in any order, and the first of two equal ones
    // wins.
    const auto found = std::ranges::find(m_entries, skullsEarnt, &Entry::SkullsEarnt);
    return found != m_entries.end() ? &*found : nullptr;
}
