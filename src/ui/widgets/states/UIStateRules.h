#pragma once

#include "ui/widgets/states/StateRulesBase.h"

#include <string>
#include <string_view>
#include <vector>

/// The looks of one element of the interface, by tags that code applies: "Locked", "Playable". Each look is a list of
/// calls, set up in content, on parts of the element. What the look before had switched on or off, written or pictured
/// goes back to how it was at first.
///
/// In content: { "type": "UIStateRules", "m_ruleSets": [{ "Tag": "Locked", "Rules": [
///     { "target": "@Lock", "method": "SetActive", "argument": true }] }] }
class UIStateRules : public StateRulesBase
{
    ENGINE_TYPE(UIStateRules, StateRulesBase)

public:
    struct RuleSet
    {
        ENGINE_RECORD(RuleSet)

        std::string Tag;
        engine::BindingList Rules;
    };

    const std::vector<RuleSet>& RuleSets() const { return m_ruleSets; }

    void ApplyRulesWithTag(std::string_view ruleTag);
    /// The rule sets run in their own order.
    void ApplyRulesWithTag(const std::vector<std::string>& rulesTags);

private:
    void RecordAllRules() override;
    void ApplyTag(std::string ruleTag) { ApplyRulesWithTag(ruleTag); } // for content

    std::vector<RuleSet> m_ruleSets;
};
