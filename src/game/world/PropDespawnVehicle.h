#pragma once

#include "game/world/PropDespawnCondition.h"

class Vehicle;

/// A vehicle stays while the player gets in or rides it.
class PropDespawnVehicle final : public PropDespawnCondition
{
    ENGINE_TYPE(PropDespawnVehicle, PropDespawnCondition)

public:
    bool CanDespawn() const override;

private:
    engine::Ref<Vehicle> m_vehicle;
};
