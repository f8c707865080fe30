/*
 * Switches groups of nodes by tag: each rule set turns its two lists opposite ways, depending on
 * whether its tag is among those asked for.
 */
#include "ui/widgets/states/UINodeEnableRules.h"

#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>

void UINodeEnableRules::NodeEnableRuleSet::Describe(engine::TypeBuilder<NodeEnableRuleSet>& type)
{
    type.Field("m_tag", &NodeEnableRuleSet::m_tag)
        .Field("m_enableNodes", &NodeEnableRuleSet::m_enableNodes)
        .Field("m_disableNodes", &NodeEnableRuleSet::m_disableNodes);
}

void UINodeEnableRules::Describe(engine::TypeBuilder<UINodeEnableRules>& type)
{
    type.Field("m_ruleSets", &UINodeEnableRules::m_ruleSets);
}

void UINodeEnableRules::NodeEnableRuleSet::ApplyRules(bool enable) const
{
    ListUtils::SetActive(m_enableNodes, enable);
    ListUtils::SetActive(m_disableNodes, !enable);
}

void UINodeEnableRules::ApplyRulesWithTag(const std::vector<std::string>& rulesTags) const
{
    // Without this return no tag would match, and each set would be switched to its off side.
    if (rulesTags.empty())
        return;
    // Sets without a match are written too, so a node listed in several sets ends up as the last
    // of them leaves it.
    for (const NodeEnableRuleSet& ruleSet : m_ruleSets)
        ruleSet.ApplyRules(std::ranges::find(rulesTags, ruleSet.m_tag) != rulesTags.end());
}
