#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Lets the backend ask players for their consent. Nothing is loaded yet.
STAND_IN class RemoteConsentPopupOverride : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteConsentPopupOverride, engine::Component)
};
