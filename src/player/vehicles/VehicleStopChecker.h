#pragma once

#include "engine/objects/Component.h"

class Vehicle;

/// Stops a vehicle that drives up to it.
class VehicleBlocker final : public engine::Component
{
    ENGINE_TYPE_PLAIN(VehicleBlocker, engine::Component)
};

/// The volume ahead of a vehicle in which it notices what stops it. The player gets off there.
class VehicleStopChecker : public engine::Component
{
    ENGINE_TYPE(VehicleStopChecker, engine::Component)

protected:
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Ref<Vehicle> m_vehicle;
};
