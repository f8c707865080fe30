/*
 * Applies looks by tag. The present state is recorded once, before any rule runs; each look then
 * raises that default first and the matching rule sets after it, so looks replace each other
 * instead of adding up.
 */
#include "ui/widgets/UIStateRules.h"

#include "engine/types/TypeBuilder.h"
#include "ui/widgets/StateDefaults.h"

#include <algorithm>

void UIStateRules::RuleSet::Describe(engine::TypeBuilder<RuleSet>& type)
{
    type.Field("Tag", &RuleSet::Tag).Field("Rules", &RuleSet::Rules);
}

void UIStateRules::Describe(engine::TypeBuilder<UIStateRules>& type)
{
    type.Field("m_ruleSets", &UIStateRules::m_ruleSets)
        .Field("m_defaultState", &UIStateRules::m_defaultState)
        .Method("ApplyRulesWithTag", &UIStateRules::ApplyTag);
}

void UIStateRules::OnStart()
{
    // A look was applied before the start; raising the default now would wipe it out.
    if (m_defaultStateSetup)
        return;
    CreateDefaultState();
    m_defaultState.Raise();
}

void UIStateRules::CreateDefaultState()
{
    if (m_defaultStateSetup)
        return;
    m_defaultStateSetup = true;
    for (const RuleSet& ruleSet : m_ruleSets)
        StateDefaults::Record(ruleSet.Rules, m_defaultState, *this, m_isTakenBack);
}

void UIStateRules::ApplyRulesWithTag(std::string_view ruleTag)
{
    ApplyRulesWithTag(std::vector{std::string(ruleTag)});
}

void UIStateRules::ApplyRulesWithTag(const std::vector<std::string>& rulesTags)
{
    CreateDefaultState();
    m_defaultState.Raise();
    // The order of the tags does not matter, and a tag without a rule set leaves just the default.
    for (const RuleSet& ruleSet : m_ruleSets)
        if (std::ranges::find(rulesTags, ruleSet.Tag) != rulesTags.end())
            ruleSet.Rules.Raise();
}
