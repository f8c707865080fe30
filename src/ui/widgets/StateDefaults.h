#pragma once

#include "engine/events/Binding.h"

#include <string_view>

/// How the targets of rules were before any rule ran, so that the next look can take back what the last one changed.
namespace StateDefaults
{

/// Switching on and off, writing, and showing a picture is; all else stays.
bool IsTakenBack(std::string_view method);

/// Whether a stored call has this very method and target.
bool HasRule(const engine::BindingList& rules, std::string_view ruleName, const engine::Object* ruleTarget);

/// Adds to the default state what brings back the present values of all that the rules change. What content gives a
/// default of its own is left to that.
void Record(const engine::BindingList& rules, engine::BindingList& defaultState, engine::Object& owner,
            bool (*isTakenBack)(std::string_view) = &IsTakenBack);

} // namespace StateDefaults
