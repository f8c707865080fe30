#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Lets the backend change the pictures behind the menus. Nothing is loaded yet.
STAND_IN class RemoteStaticBackgroundController : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteStaticBackgroundController, engine::Component)
};
