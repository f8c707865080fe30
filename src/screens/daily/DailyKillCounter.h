#pragma once

#include "engine/objects/Component.h"

class LocaliseText;
class SmartText;

/// The player's best of today, and its rank.
class DailyKillCounter : public engine::Component
{
    ENGINE_TYPE(DailyKillCounter, engine::Component)

public:
    void UpdateText() const;

private:
    engine::Ref<LocaliseText> m_killCounterText; // takes the score
    engine::Ref<SmartText> m_rankText;
    engine::Ref<engine::SceneObject> m_leaderBoardButton;
    engine::Ref<engine::SceneObject> m_leaderboardInfo;
};
