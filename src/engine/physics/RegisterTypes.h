#pragma once

namespace engine
{

void RegisterPhysicsTypes();

} // namespace engine
