#pragma once

#include "engine/objects/Component.h"
#include "online/orbalt/services/LeaderboardService.h"
#include "utils/values/Texts.h"

class SmartText;
class UIStateRules;

/// One of the best of a day that has ended.
class FinalPlacementLeaderboardScoreUI : public engine::Component
{
    ENGINE_TYPE(FinalPlacementLeaderboardScoreUI, engine::Component)

public:
    /// Hides itself without a score.
    void Init(const Brenzo::Orbalt::Services::LeaderboardScore* score, Utils::Metric metric) const;

private:
    // Each is optional.
    engine::Ref<SmartText> m_aliasText;
    engine::Ref<SmartText> m_scoreText;
    engine::Ref<SmartText> m_metric;
    engine::Ref<SmartText> m_rankText;
    engine::Ref<UIStateRules> m_metricStateRule;
    engine::Ref<engine::SceneObject> m_ownMark; // around the player's score
};
