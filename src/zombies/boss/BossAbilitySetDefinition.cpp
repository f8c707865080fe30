/*
 * Picks what the boss does next from weighted options. Depending on the selection type, a pick is
 * a weighted draw or comes from a bag that OnCreate fills beforehand. The bag holds pointers into
 * AbilityOptions, so that vector must not grow or move afterwards.
 */
#include "zombies/boss/BossAbilitySetDefinition.h"

#include <cmath>

void BossAbilitySetDefinition::AbilitySequenceOption::Describe(engine::TypeBuilder<AbilitySequenceOption>& type)
{
    type.Field("Abilities", &AbilitySequenceOption::Abilities);
}

void BossAbilitySetDefinition::Describe(engine::TypeBuilder<BossAbilitySetDefinition>& type)
{
    type.Field("AbilityOptions", &BossAbilitySetDefinition::AbilityOptions)
        .Field("m_abilityCooldownSeconds", &BossAbilitySetDefinition::m_abilityCooldownSeconds)
        .Field("m_selectionType", &BossAbilitySetDefinition::m_selectionType);
}

// The abilities run side by side, so the longest counts: 2 and 5 seconds give 5. If none keeps to
// time limits, the result is 0.
float BossAbilitySetDefinition::AbilitySequenceOption::Duration() const
{
    float longest = 0.0f;
    for (const auto& ability : Abilities)
        if (!ability->IgnoreTimeLimits())
            longest = std::max(longest, ability->Duration());
    return longest;
}

void BossAbilitySetDefinition::OnCreate()
{
    if (m_selectionType != SelectionType::WeightedShuffle)
        return;
    // Weights are rounded to whole copies: 1.6 gives two, and 0.3 gives none, so that option never
    // enters the bag.
    for (const AbilitySequenceOption& option : AbilityOptions)
        for (int copies = static_cast<int>(std::nearbyint(option.m_selectionWeight)); copies > 0; --copies)
            m_shufflebag.AddItem(&option);
}

const BossAbilitySetDefinition::AbilitySequenceOption* BossAbilitySetDefinition::GetNextBossAbility()
{
    switch (m_selectionType)
    {
    case SelectionType::WeightedRandom:
        return GetRandomWeightedItem(AbilityOptions);
    case SelectionType::WeightedShuffle:
        return m_shufflebag.GetNextItem();
    default:
        return nullptr;
    }
}
