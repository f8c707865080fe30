#pragma once

#include "engine/objects/Component.h"

class Vehicle;

/// The bumper: runs over the dead, bursts barrels, and pushes away what can be pushed.
class VehicleZombieCollider : public engine::Component
{
    ENGINE_TYPE(VehicleZombieCollider, engine::Component)

protected:
    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool IsDriving() const;
    void KeepFromWheels(engine::Collider& thrown) const;
    void RunOver(engine::SceneObject& zombie) const;
    void Burst(engine::SceneObject& barrel) const;

    engine::Ref<Vehicle> m_vehicle;       // none: it always drives
    engine::Vector3 m_knockbackAmount;    // metres per second
    engine::Vector3 m_knockbackVariation; // to each side
};
