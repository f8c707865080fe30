/*
 * Registers the waypoint's tag with the engine's type system under the field's own name.
 */
#include "game/props/Waypoint.h"

#include "engine/types/TypeBuilder.h"

void Waypoint::Describe(engine::TypeBuilder<Waypoint>& type)
{
    type.Field("m_waypointTag", &Waypoint::m_waypointTag);
}
