#pragma once

#include "engine/objects/Component.h"

#include <string>

/// Something to run through, for challenges that ask for those of a certain tag.
class Waypoint : public engine::Component
{
    ENGINE_TYPE(Waypoint, engine::Component)

public:
    std::string m_waypointTag = "Waypoint";
};
