#pragma once

#include "engine/physics/Simulation.h"
#include "engine/physics/TriggerPairs.h"

#include <span>

namespace engine
{

/// Tell the components on both colliders' objects, and on those that carry their bodies.
void SendNotices(std::span<const TriggerPairs::Notice> notices);
void SendContacts(std::span<const NewContact> contacts);

} // namespace engine
