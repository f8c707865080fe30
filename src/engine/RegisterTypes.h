#pragma once

namespace engine
{

/// Makes the engine's own components and assets known to content, and which file endings hold which assets.
void RegisterEngineTypes();

} // namespace engine
