#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Dresses a pair of arms as those of the present mode's hero. There is only one hero yet.
STAND_IN class ArmVisualOverrideComponent : public engine::Component
{
    ENGINE_TYPE_PLAIN(ArmVisualOverrideComponent, engine::Component)

public:
    void RefreshArms() {}
};
