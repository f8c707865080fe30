/*
 * Asks each condition in the list with the same context, counts those that are met, and judges by
 * the count.
 */
#include "content/conditions/MultipleConditions.h"

#include "engine/types/TypeBuilder.h"

void MultipleConditions::Describe(engine::TypeBuilder<MultipleConditions>& type)
{
    type.Field("m_compare", &MultipleConditions::m_compare).Field("m_conditions", &MultipleConditions::m_conditions);
}

bool MultipleConditions::CheckCondition(const ConditionContext& context) const
{
    size_t met = 0;
    for (const std::shared_ptr<Condition>& condition : m_conditions)
        met += condition && condition->ConditionMet(context) ? 1 : 0; // of an unknown type there is none
    // A null entry still counts in size(): with two met and one null, And compares 2 with 3 and
    // fails, while Or passes.
    return m_compare == Compare::And ? met == m_conditions.size() : met > 0;
}
