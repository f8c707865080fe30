#include "engine/Engine.h"
#include "engine/input/InputModule.h"
#include "engine/sound/SoundModule.h"

namespace engine
{

/// The parts of the engine, in the order in which they work within each step.
void Engine::AddStandardModules()
{
    AddModule(std::make_unique<InputModule>(m_settings.display == EngineSettings::Display::Window));
    AddModule(std::make_unique<SoundModule>(*this));
}

} // namespace engine
