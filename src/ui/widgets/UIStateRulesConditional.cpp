/*
 * Shows the rule sets whose conditions are met. Each refresh goes back to the recorded default and
 * then raises every set that passes, in list order, so a later set can override an earlier one.
 * Refreshes come from enabling, from each frame or from other code, depending on the trigger.
 */
#include "ui/widgets/UIStateRulesConditional.h"

#include "engine/types/TypeBuilder.h"
#include "ui/widgets/StateDefaults.h"

void UIStateRulesConditional::RuleSet::Describe(engine::TypeBuilder<RuleSet>& type)
{
    type.Field("Conditions", &RuleSet::Conditions).Field("Rules", &RuleSet::Rules);
}

void UIStateRulesConditional::Describe(engine::TypeBuilder<UIStateRulesConditional>& type)
{
    type.Field("m_ruleSets", &UIStateRulesConditional::m_ruleSets)
        .Field("m_defaultState", &UIStateRulesConditional::m_defaultState)
        .Field("m_refreshTrigger", &UIStateRulesConditional::m_refreshTrigger);
}

void UIStateRulesConditional::OnEnable()
{
    if (m_refreshTrigger == RefreshTrigger::OnEnable)
        RefreshRules({});
}

void UIStateRulesConditional::OnStart()
{
    // If a refresh has already come, its look must stay; otherwise the default shows until the
    // first one.
    if (m_defaultStateSetup)
        return;
    CreateDefaultState();
    m_defaultState.Raise();
}

void UIStateRulesConditional::OnUpdate()
{
    if (m_refreshTrigger == RefreshTrigger::OnUpdate)
        RefreshRules({});
}

void UIStateRulesConditional::CreateDefaultState()
{
    if (m_defaultStateSetup)
        return;
    m_defaultStateSetup = true;
    for (const RuleSet& ruleSet : m_ruleSets)
        StateDefaults::Record(ruleSet.Rules, m_defaultState, *this);
}

void UIStateRulesConditional::RefreshRules(const ConditionContext& context)
{
    // Has to come before any rule is raised, or changed values would be recorded as the default.
    CreateDefaultState();
    m_defaultState.Raise();
    for (const RuleSet& ruleSet : m_ruleSets)
        if (ruleSet.Conditions.ConditionMet(context))
            ruleSet.Rules.Raise();
}
