#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

class Prize;

/// The picture of a prize. Prizes have none yet.
STAND_IN class PrizeIconUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(PrizeIconUI, engine::Component)

public:
    void SetPrize(const Prize&) {}
};
