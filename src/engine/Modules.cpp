#include "engine/Engine.h"

namespace engine
{

/// The parts of the engine, in the order in which they work within each step.
void Engine::AddStandardModules() {}

} // namespace engine
