#pragma once

#include "base/Enum.h"
#include "content/conditions/MultipleConditions.h"
#include "ui/widgets/states/StateRulesBase.h"

#include <vector>

/// Looks like those of UIStateRules, each with the conditions under which it shows in place of a tag.
class UIStateRulesConditional : public StateRulesBase
{
    ENGINE_TYPE(UIStateRulesConditional, StateRulesBase)

public:
    struct RuleSet
    {
        ENGINE_RECORD(RuleSet)

        MultipleConditions Conditions;
        engine::BindingList Rules;
    };
    enum class RefreshTrigger
    {
        OnEnable,
        OnUpdate,
        External, // only when code asks
    };
    ENUM_NAMES_IN_CLASS(RefreshTrigger, OnEnable, OnUpdate, External)

    const std::vector<RuleSet>& RuleSets() const { return m_ruleSets; }

    void RefreshRules(const ConditionContext& context);

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void RecordAllRules() override;

    std::vector<RuleSet> m_ruleSets;
    RefreshTrigger m_refreshTrigger = RefreshTrigger::OnEnable;
};
