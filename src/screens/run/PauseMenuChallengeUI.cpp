#include "screens/run/PauseMenuChallengeUI.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"

void PauseMenuChallengeUI::Describe(engine::TypeBuilder<PauseMenuChallengeUI>& type)
{
    type.Field("m_challengeItems", &PauseMenuChallengeUI::m_challengeItems);
}

STAND_IN void PauseMenuChallengeUI::RefreshUI() // runs have no challenges yet
{
    for (const auto& item : m_challengeItems)
        item->Init(nullptr, 0, false, 0.0f, 0, true, false);
}
