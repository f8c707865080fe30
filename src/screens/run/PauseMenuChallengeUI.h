#pragma once

#include "engine/objects/Component.h"

#include <vector>

class ChallengeManager;
class ResultsChallengeItemUI;

/// How far the player is with the stage's challenges.
class PauseMenuChallengeUI : public engine::Component
{
    ENGINE_TYPE(PauseMenuChallengeUI, engine::Component)

public:
    void RefreshUI();

private:
    engine::Ref<ChallengeManager> m_challengeManager;
    std::vector<engine::Ref<ResultsChallengeItemUI>> m_challengeItems;
};
