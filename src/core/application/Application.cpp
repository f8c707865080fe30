#include "core/application/Application.h"

#include "engine/Engine.h"

namespace Brenzo::Core
{

engine::Event<bool>& Application::ApplicationPaused()
{
    // Tools read and write saves without an engine, which has nothing to relay then.
    if (engine::Engine::Exists())
        Instance();
    return s_applicationPaused;
}

void Application::OnAppPause(bool paused)
{
    s_applicationPaused.Raise(paused);
}

} // namespace Brenzo::Core
