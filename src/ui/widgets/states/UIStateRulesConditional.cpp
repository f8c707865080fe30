/*
 * Shows looks by condition: each refresh first calls RestoreDefaultState, then raises the rules of
 * the sets whose conditions hold. OnEnable and OnUpdate start a refresh only if m_refreshTrigger
 * names them, and with an empty context; other code can call RefreshRules at any time with its
 * own.
 */
#include "ui/widgets/states/UIStateRulesConditional.h"

#include "engine/types/TypeBuilder.h"

void UIStateRulesConditional::RuleSet::Describe(engine::TypeBuilder<RuleSet>& type)
{
    type.Field("Conditions", &RuleSet::Conditions).Field("Rules", &RuleSet::Rules);
}

void UIStateRulesConditional::Describe(engine::TypeBuilder<UIStateRulesConditional>& type)
{
    type.Field("m_ruleSets", &UIStateRulesConditional::m_ruleSets)
        .Field("m_refreshTrigger", &UIStateRulesConditional::m_refreshTrigger);
}

void UIStateRulesConditional::OnEnable()
{
    if (m_refreshTrigger == RefreshTrigger::OnEnable)
        RefreshRules({});
}

void UIStateRulesConditional::OnUpdate()
{
    if (m_refreshTrigger == RefreshTrigger::OnUpdate)
        RefreshRules({});
}

void UIStateRulesConditional::RecordAllRules()
{
    for (const RuleSet& ruleSet : m_ruleSets)
        Record(ruleSet.Rules);
}

void UIStateRulesConditional::RefreshRules(const ConditionContext& context)
{
    RestoreDefaultState();
    // There is no stop at the first match: with sets 1 and 3 met, both are raised, 3 after 1.
    for (const RuleSet& ruleSet : m_ruleSets)
        if (ruleSet.Conditions.ConditionMet(context))
            ruleSet.Rules.Raise();
}
