#pragma once

#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

#include <string_view>

/// What all kinds of state rules share: they remember how their targets were before any rule ran, so that the next
/// look can take back what the last one changed.
class StateRulesBase : public engine::Component
{
    ENGINE_TYPE(StateRulesBase, engine::Component)

public:
    const engine::BindingList& DefaultState() const { return m_defaultState; }
    /// Remembers the element as it is now. Only the first call counts; it comes with the first look, or at the start.
    void CreateDefaultState();

    /// Whether a stored call has this very method and target.
    static bool HasRule(const engine::BindingList& rules, std::string_view ruleName, const engine::Object* ruleTarget);

protected:
    void OnStart() override;

    /// Before every look.
    void RestoreDefaultState();
    /// Hands the rules of every look to Record.
    virtual void RecordAllRules() = 0;
    /// Adds to the default state what brings back the present values of all that the rules change. What content gives
    /// a default of its own is left to that.
    void Record(const engine::BindingList& rules);
    /// Switching on and off, writing, and showing a picture is; all else stays.
    virtual bool IsTakenBack(std::string_view method) const;

private:
    engine::BindingList m_defaultState; // content may give defaults that differ from what it shows
    bool m_defaultStateSetup = false;
};
