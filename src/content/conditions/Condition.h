#pragma once

#include "engine/objects/Object.h"
#include "engine/types/Type.h"

#include <string>
#include <variant>

/// What a condition is asked about: an object, a number, or nothing.
using ConditionContext = std::variant<std::monostate, engine::Object*, int>;

/// A test that designers attach to things: show this only on good devices, give that only to shotguns.
class Condition
{
    ENGINE_RECORD_ROOT(Condition)

public:
    /// The one way to ask; only here the answer is turned round.
    bool ConditionMet(const ConditionContext& context = {}) const { return CheckCondition(context) == !m_inverse; }

    /// "AppVersionCondition" becomes "App Version".
    static void FormatComponentName(std::string& name);

    bool m_inverse = false;

protected:
    /// One that tests nothing is always met.
    virtual bool CheckCondition() const { return !m_inverse; }
    virtual bool CheckCondition([[maybe_unused]] const ConditionContext& context) const { return CheckCondition(); }
};
