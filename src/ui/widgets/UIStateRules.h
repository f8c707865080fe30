#pragma once

#include "base/StandIn.h"
#include "engine/events/Binding.h"
#include "engine/objects/Component.h"
#include "engine/types/Type.h"

#include <string>
#include <string_view>
#include <vector>

/// Gives a part of the interface the look that has a tag. What an earlier look changed stays changed yet.
STAND_IN class UIStateRules : public engine::Component
{
    ENGINE_TYPE(UIStateRules, engine::Component)

public:
    struct RuleSet
    {
        ENGINE_RECORD(RuleSet)

        std::string Tag;
        engine::BindingList Rules;
    };

    void ApplyRulesWithTag(std::string_view tag);

private:
    std::vector<RuleSet> m_ruleSets;
};
