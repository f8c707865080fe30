#pragma once

#include "base/StandIn.h"
#include "profile/Prize.h"

#include <memory>
#include <vector>

/// A stage of a live event. It only knows what it brings.
STAND_IN struct EventStageDefinition
{
    std::vector<std::shared_ptr<Prize>> Prizes;
    int m_pointsForCompletion = 0;
    float KillPointsMultiplier = 1.0f;
};
