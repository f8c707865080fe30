#pragma once

#include "base/StandIn.h"
#include "profile/Prize.h"

#include <memory>
#include <vector>

/// A stage of a live event. It only knows its prizes.
STAND_IN struct EventStageDefinition
{
    std::vector<std::shared_ptr<Prize>> Prizes;
};
