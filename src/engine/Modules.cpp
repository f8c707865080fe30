#include "engine/Engine.h"
#include "engine/RegisterTypes.h"
#include "engine/assets/LoadedContent.h"

namespace engine
{

/// The parts of the engine, in the order in which they work within each step.
void Engine::AddStandardModules()
{
    RegisterEngineTypes();
    AddModule(std::make_unique<LoadedContent>());
}

} // namespace engine
