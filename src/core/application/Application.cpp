#include "core/application/Application.h"

namespace Brenzo::Core
{

engine::Event<bool>& Application::ApplicationPaused()
{
    static engine::Event<bool> s_applicationPaused;
    return s_applicationPaused;
}

} // namespace Brenzo::Core
