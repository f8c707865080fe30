#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"
#include "online/orbalt/services/LeaderboardService.h"

#include <cstdint>

class SmartText;
class UIStateRules;

namespace Utils
{

/// What a day's scores count.
enum class Metric : int32_t
{
    Kills,
    Distance,
};
ENUM_NAMES(Metric, Kills, Distance)

} // namespace Utils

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
};
