#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

/// Groups of objects that are on while their tag is asked for, and off otherwise: one layout for several variants of a
/// screen.
class UINodeEnableRules : public engine::Component
{
    ENGINE_TYPE(UINodeEnableRules, engine::Component)

public:
    struct NodeEnableRuleSet
    {
        ENGINE_RECORD(NodeEnableRuleSet)

        void ApplyRules(bool enable) const;

        std::string m_tag;
        std::vector<engine::Ref<engine::SceneObject>> m_enableNodes;
        std::vector<engine::Ref<engine::SceneObject>> m_disableNodes; // off while the others are on
    };

    /// Without tags all stays as it is.
    void ApplyRulesWithTag(const std::vector<std::string>& rulesTags) const;

private:
    std::vector<NodeEnableRuleSet> m_ruleSets;
};
