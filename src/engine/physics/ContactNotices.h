#pragma once

#include "engine/physics/Simulation.h"
#include "engine/physics/TriggerPairs.h"

#include <span>

namespace engine
{

class PlacedCollider;

/// Whether any component would be told what enters this collider, or what it enters.
bool HearsOfTriggers(const PlacedCollider& collider);

/// Tell the components on both colliders' objects, and on those that carry their bodies.
void SendNotices(std::span<const TriggerPairs::Notice> notices);
void SendContacts(std::span<const NewContact> contacts);

} // namespace engine
