#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

namespace engine
{
class Collider;
}

/// Puts crates on the road. There are none yet.
STAND_IN class WeaponCrateManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(WeaponCrateManager, engine::Component)

public:
    /// A crate, or ammunition that lay on the road.
    engine::Event<> OnWeaponCrateCollected;

    void CollectWeaponCrate(engine::Collider&) { OnWeaponCrateCollected.Raise(); }
};
