/*
 * Lets a vehicle go only while it is IDLE or STOPPED; in each other state it stays in the world.
 */
#include "game/world/PropDespawnVehicle.h"

#include "engine/types/TypeBuilder.h"
#include "player/vehicles/Vehicle.h"

void PropDespawnVehicle::Describe(engine::TypeBuilder<PropDespawnVehicle>& type)
{
    type.Field("m_vehicle", &PropDespawnVehicle::m_vehicle);
}

bool PropDespawnVehicle::CanDespawn() const
{
    using enum Vehicle::VEHICLE_STATE;
    return m_vehicle->CurrentState() == IDLE || m_vehicle->CurrentState() == STOPPED;
}
