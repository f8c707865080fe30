/*
 * Declares rule sets that are chosen by conditions, with a trigger that decides when they are
 * tested again.
 */
#pragma once

#include "base/Enum.h"
#include "content/conditions/MultipleConditions.h"
#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

#include <vector>

/// Looks like those of UIStateRules, each with the conditions under which it shows in place of a tag.
class UIStateRulesConditional : public engine::Component
{
    ENGINE_TYPE(UIStateRulesConditional, engine::Component)

public:
    struct RuleSet
    {
        ENGINE_RECORD(RuleSet)

        MultipleConditions Conditions;
        engine::BindingList Rules;
    };
    // OnEnable and OnUpdate make the component refresh itself; with External neither does.
    enum class RefreshTrigger
    {
        OnEnable,
        OnUpdate,
        External, // only when code asks
    };
    ENUM_NAMES_IN_CLASS(RefreshTrigger, OnEnable, OnUpdate, External)

    const std::vector<RuleSet>& RuleSets() const { return m_ruleSets; }
    const engine::BindingList& DefaultState() const { return m_defaultState; }

    // The context is handed to the conditions of each set. The component's own refreshes pass an
    // empty one.
    void RefreshRules(const ConditionContext& context);

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void CreateDefaultState();

    std::vector<RuleSet> m_ruleSets;
    engine::BindingList m_defaultState;
    // Set by the first recording, so that later refreshes do not record a changed look as the
    // default.
    bool m_defaultStateSetup = false;
    RefreshTrigger m_refreshTrigger = RefreshTrigger::OnEnable;
};
