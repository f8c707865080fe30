#pragma once

#include "base/Enum.h"
#include "content/conditions/Condition.h"

#include <memory>
#include <vector>

/// Several conditions in one. Every one of them is asked each time: some draw a random number when they are.
class MultipleConditions : public Condition
{
    ENGINE_TYPE(MultipleConditions, Condition)

public:
    enum class Compare : int32_t
    {
        And, // an empty list is met
        Or,  // an empty list is not
    };
    ENUM_NAMES_IN_CLASS(Compare, And, Or)

    bool HasConditions() const { return !m_conditions.empty(); }

    Compare m_compare = Compare::And;
    std::vector<std::shared_ptr<Condition>> m_conditions;

protected:
    using Condition::CheckCondition;
    bool CheckCondition(const ConditionContext& context) const override;
};
