#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Reminds players of the game while they are away. It sends nothing yet.
STAND_IN class NotificationsManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(NotificationsManager, engine::Component)
};
