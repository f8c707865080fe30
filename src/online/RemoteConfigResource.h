#pragma once

#include "base/OrderedMap.h"
#include "base/StandIn.h"

#include <string>

/// A part of what the backend sets for all players: texts, by key. Nobody loads them yet.
STAND_IN struct RemoteConfigResource
{
    base::OrderedMap<std::string, std::string> ResourceData;
};

/// By name.
using RemoteConfigResources = base::OrderedMap<std::string, RemoteConfigResource>;
