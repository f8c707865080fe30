/*
 * Applies looks by tag: the default state comes back first, then the rules of each matching set
 * run on top of it.
 */
#include "ui/widgets/states/UIStateRules.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

void UIStateRules::RuleSet::Describe(engine::TypeBuilder<RuleSet>& type)
{
    type.Field("Tag", &RuleSet::Tag).Field("Rules", &RuleSet::Rules);
}

void UIStateRules::Describe(engine::TypeBuilder<UIStateRules>& type)
{
    // Content's name leads to ApplyTag, because the address of the overloaded method would be
    // ambiguous here.
    type.Field("m_ruleSets", &UIStateRules::m_ruleSets).Method("ApplyRulesWithTag", &UIStateRules::ApplyTag);
}

void UIStateRules::RecordAllRules()
{
    for (const RuleSet& ruleSet : m_ruleSets)
        Record(ruleSet.Rules);
}

void UIStateRules::ApplyRulesWithTag(std::string_view ruleTag)
{
    ApplyRulesWithTag(std::vector{std::string(ruleTag)});
}

void UIStateRules::ApplyRulesWithTag(const std::vector<std::string>& rulesTags)
{
    // Happens even if no tag matches, so an unknown tag shows the default state.
    RestoreDefaultState();
    for (const RuleSet& ruleSet : m_ruleSets)
        if (std::ranges::find(rulesTags, ruleSet.Tag) != rulesTags.end())
            ruleSet.Rules.Raise();
}
