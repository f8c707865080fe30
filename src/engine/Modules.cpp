/*
 * Fills a new engine with its modules, called from the constructor. The order of the calls is the
 * order in which ForEachModule visits them, and the destructor removes them in reverse.
 */
#include "engine/Engine.h"
#include "engine/RegisterTypes.h"
#include "engine/animation/AnimationModule.h"
#include "engine/assets/LoadedContent.h"
#include "engine/controls/ControlsModule.h"
#include "engine/input/InputModule.h"
#include "engine/particles/ParticleModule.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/drawing/PictureModule.h"
#include "engine/sound/SoundModule.h"
#include "engine/web/WebModule.h"

namespace engine
{

/// The parts of the engine, in the order in which they work within each step.
void Engine::AddStandardModules()
{
    // Comes first, so the types are known before a module is constructed.
    RegisterEngineTypes();
    AddModule(std::make_unique<InputModule>(m_settings.display == EngineSettings::Display::Window));
    AddModule(std::make_unique<LoadedContent>());
    AddModule(std::make_unique<PhysicsWorld>());
    AddModule(std::make_unique<WebModule>());
    AddModule(std::make_unique<AnimationModule>());
    AddModule(std::make_unique<ControlsModule>());
    AddModule(std::make_unique<SoundModule>(*this));
    AddModule(std::make_unique<ParticleModule>());
    // Drawing off screen needs this module too; only None goes without it.
    if (m_settings.display != EngineSettings::Display::None)
        AddModule(std::make_unique<PictureModule>(m_settings));
}

} // namespace engine
