#pragma once

#include "engine/objects/Component.h"

#include <vector>

class XPResultsUINode;

/// What the weapons and the companion of a run have learnt from it.
class XPResultsContainer : public engine::Component
{
    ENGINE_TYPE(XPResultsContainer, engine::Component)

public:
    /// Shows them as they were before the run, and lasts until the last bar has filled.
    engine::Routine Init();

private:
    std::vector<engine::Ref<XPResultsUINode>> m_xpNodes;
    bool m_simultaneousAnimations = false; // else one after the other
    float m_delay = 1.0f;                  // seconds before the first bar moves
    float m_duration = 1.0f;               // seconds that each takes
};
