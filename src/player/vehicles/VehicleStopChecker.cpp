/*
 * Sets the vehicle to STOPPED when a VehicleBlocker enters the volume, but only from ACTIVE, so in
 * any other state the blocker has no effect.
 */
#include "player/vehicles/VehicleStopChecker.h"

#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "player/vehicles/Vehicle.h"

void VehicleStopChecker::Describe(engine::TypeBuilder<VehicleStopChecker>& type)
{
    type.Field("m_vehicle", &VehicleStopChecker::m_vehicle);
}

void VehicleStopChecker::OnTriggerEnter(engine::Collider& other)
{
    using enum Vehicle::VEHICLE_STATE;
    if (other.GetComponent<VehicleBlocker>() && m_vehicle->CurrentState() == ACTIVE)
        m_vehicle->SetState(STOPPED);
}
