/*
 * Shows or hides a prize display through its listed nodes, or through its own object when none are
 * listed.
 */
#include "screens/armory/RewardDisplay.h"

#include "engine/types/TypeBuilder.h"

void RewardDisplay::Describe(engine::TypeBuilder<RewardDisplay>& type)
{
    type.Field("m_visibilityNodes", &RewardDisplay::m_visibilityNodes);
}

void RewardDisplay::SetVisiblityState(bool active)
{
    // With nodes listed, the component's own object keeps its state.
    if (m_visibilityNodes.empty())
        GetObject()->SetActive(active);
    for (const auto& node : m_visibilityNodes)
        node->SetActive(active);
}
