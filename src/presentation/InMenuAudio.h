#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Music and sounds of the menus. They are silent yet.
STAND_IN class InMenuAudio : public engine::Component
{
    ENGINE_TYPE_PLAIN(InMenuAudio, engine::Component)
};
