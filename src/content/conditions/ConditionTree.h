/*
 * Pairs conditions with results and hands the same context to the options in list order. One query
 * stops at the first option that is met, the other gathers the results of all that are. An option
 * with an empty condition list is met under And, so at the end of the list it serves as the
 * fallback.
 */
#pragma once

#include "content/conditions/MultipleConditions.h"
#include "engine/types/TypeBuilder.h"

#include <vector>

/// Chooses the first thing whose condition is met: this picture on good devices, else that one.
template <typename T>
class ConditionTree
{
    ENGINE_RECORD(ConditionTree)

public:
    struct Option
    {
        ENGINE_RECORD(Option)

        MultipleConditions Condition;
        T Result{};
    };

    /// The empty T when no condition is met.
    T Evaluate(const ConditionContext& context) const
    {
        // Options after the first match are not asked, so reordering the list can change the
        // result and also which random draws take place.
        for (const Option& option : m_options)
            if (option.Condition.ConditionMet(context))
                return option.Result;
        return {};
    }
    std::vector<T> EvaluateAll(const ConditionContext& context) const
    {
        std::vector<T> results;
        for (const Option& option : m_options)
            if (option.Condition.ConditionMet(context))
                results.push_back(option.Result);
        return results;
    }
    const std::vector<Option>& AllOptions() const { return m_options; }

    // The order is the priority.
    std::vector<Option> m_options;
};

template <typename T>
void ConditionTree<T>::Option::Describe(engine::TypeBuilder<Option>& type)
{
    type.Field("Condition", &Option::Condition).Field("Result", &Option::Result);
}

template <typename T>
void ConditionTree<T>::Describe(engine::TypeBuilder<ConditionTree>& type)
{
    type.Field("m_options", &ConditionTree::m_options);
}
