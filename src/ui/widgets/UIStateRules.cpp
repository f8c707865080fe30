#include "ui/widgets/UIStateRules.h"

#include "engine/types/TypeBuilder.h"

void UIStateRules::RuleSet::Describe(engine::TypeBuilder<RuleSet>& type)
{
    type.Field("Tag", &RuleSet::Tag).Field("Rules", &RuleSet::Rules);
}

void UIStateRules::Describe(engine::TypeBuilder<UIStateRules>& type)
{
    type.Field("m_ruleSets", &UIStateRules::m_ruleSets);
}

void UIStateRules::ApplyRulesWithTag(std::string_view tag)
{
    for (const RuleSet& rules : m_ruleSets)
        if (rules.Tag == tag)
            rules.Rules.Raise();
}
