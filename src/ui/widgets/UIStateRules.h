#pragma once

#include "engine/events/Binding.h"
#include "engine/objects/Component.h"
#include "ui/widgets/StateDefaults.h"

#include <string>
#include <string_view>
#include <vector>

/// The looks of one element of the interface, by tags that code applies: "Locked", "Playable". Each look is a list of
/// calls, set up in content, on parts of the element. What the look before had switched on or off, written or pictured
/// goes back to how it was at first.
///
/// In content: { "type": "UIStateRules", "m_ruleSets": [{ "Tag": "Locked", "Rules": [
///     { "target": "@Lock", "method": "SetActive", "argument": true }] }] }
class UIStateRules : public engine::Component
{
    ENGINE_TYPE(UIStateRules, engine::Component)

public:
    struct RuleSet
    {
        ENGINE_RECORD(RuleSet)

        std::string Tag;
        engine::BindingList Rules;
    };

    const std::vector<RuleSet>& RuleSets() const { return m_ruleSets; }
    const engine::BindingList& DefaultState() const { return m_defaultState; }

    void ApplyRulesWithTag(std::string_view ruleTag);
    /// The rule sets run in their own order.
    void ApplyRulesWithTag(const std::vector<std::string>& rulesTags);
    /// Remembers the element as it is now. Only the first call counts; it comes with the first look, or at the start.
    void CreateDefaultState();

protected:
    void OnStart() override;

    /// Whether the next look takes back what this method has done.
    bool (*m_isTakenBack)(std::string_view method) = &StateDefaults::IsTakenBack;

private:
    void ApplyTag(std::string ruleTag) { ApplyRulesWithTag(ruleTag); } // for content

    std::vector<RuleSet> m_ruleSets;
    engine::BindingList m_defaultState; // content may give defaults that differ from what it shows
    bool m_defaultStateSetup = false;
};
