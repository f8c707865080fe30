/*
 * Compares the number in the context with a target, without needing any game service.
 */
#include "content/conditions/ConditionWithContext.h"

#include "engine/types/TypeBuilder.h"

void GenericIntCompareConditions::Describe(engine::TypeBuilder<GenericIntCompareConditions>& type)
{
    type.Field("m_compare", &GenericIntCompareConditions::m_compare);
}

bool GenericIntCompareConditions::CheckCondition(const ConditionContext& context) const
{
    // An object as context yields null here as well and counts as 0, so Equals with target 0 is
    // met.
    const int* value = std::get_if<int>(&context);
    return m_compare.EvaluateValue(value ? static_cast<float>(*value) : 0.0f);
}
