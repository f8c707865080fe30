/*
 * The signal handler does no more than set an atomic flag; ReadInput turns it into an ordinary
 * Quit, outside the handler.
 */
#include "app/EndSignals.h"

#include <atomic>
#include <csignal>

namespace
{

std::atomic<bool> g_isAskedToEnd = false;

} // namespace

EndSignals::EndSignals()
{
    for (const int signal : {SIGTERM, SIGHUP})
        if (std::signal(signal, [](int) { g_isAskedToEnd = true; }) == SIG_IGN)
            std::signal(signal, SIG_IGN); // as under nohup
}

void EndSignals::ReadInput()
{
    if (g_isAskedToEnd)
        engine::Engine::Instance().Quit();
}
