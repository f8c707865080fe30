#pragma once

#include "base/StandIn.h"
#include "companions/CompanionBehaviour.h"

/// A companion that kills with weapons.
STAND_IN class HumanCompanionBehaviour : public CompanionBehaviour
{
    ENGINE_TYPE_PLAIN(HumanCompanionBehaviour, CompanionBehaviour)
};
