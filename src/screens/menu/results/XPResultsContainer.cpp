/*
 * Puts the nodes into their starting state, holds that for the delay, then runs their bars either
 * one after the other or all at the same time.
 */
#include "screens/menu/results/XPResultsContainer.h"

#include "engine/types/TypeBuilder.h"
#include "screens/menu/results/XPResultsUINode.h"

void XPResultsContainer::Describe(engine::TypeBuilder<XPResultsContainer>& type)
{
    type.Field("m_xpNodes", &XPResultsContainer::m_xpNodes)
        .Field("m_simultaneousAnimations", &XPResultsContainer::m_simultaneousAnimations)
        .Field("m_delay", &XPResultsContainer::m_delay)
        .Field("m_duration", &XPResultsContainer::m_duration);
}

engine::Routine XPResultsContainer::Init()
{
    for (const engine::Ref<XPResultsUINode>& node : m_xpNodes)
        node->Initialise();
    co_await engine::Seconds(m_delay);
    for (const engine::Ref<XPResultsUINode>& node : m_xpNodes)
    {
        // The last node is awaited in both modes, so that Init does not return before it.
        if (m_simultaneousAnimations && &node != &m_xpNodes.back())
            StartRoutine(node->AnimateXPSlider(m_duration));
        else
            co_await node->AnimateXPSlider(m_duration);
    }
}
