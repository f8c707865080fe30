#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

#include <string>

/// Open wounds that some weapons tear. No zombie has any yet.
STAND_IN class ZombieWoundController : public engine::Component
{
    ENGINE_TYPE_PLAIN(ZombieWoundController, engine::Component)

public:
    /// Into a template, before it is copied.
    void LoadWoundGroup([[maybe_unused]] const std::string& groupName) {}
    void DisableAll() {}
};
