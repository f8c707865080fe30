/*
 * Compares a float with a whole-number target by the operator in m_compare; the enumeration
 * variant casts its value to float and ends in the same switch.
 */
#include "content/conditions/ComparableCondition.h"

#include "engine/types/TypeBuilder.h"

void ComparableCondition::Describe(engine::TypeBuilder<ComparableCondition>& type)
{
    type.Field("m_target", &ComparableCondition::m_target).Field("m_compare", &ComparableCondition::m_compare);
}

bool ComparableCondition::EvaluateValue(float value) const
{
    // Comparing as float keeps whole numbers exact up to 16777216; beyond that, neighbours can
    // round together.
    const float target = static_cast<float>(m_target);
    switch (m_compare)
    {
    case Compare::Equals:
        return value == target;
    case Compare::NotEqual:
        return value != target;
    case Compare::GreaterThen:
        return value > target;
    case Compare::GreaterEquals:
        return value >= target;
    case Compare::LessThen:
        return value < target;
    case Compare::LessEquals:
        return value <= target;
    }
    return false;
}
