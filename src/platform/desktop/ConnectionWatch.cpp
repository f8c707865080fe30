/*
 * Asks for the connection state once a second and sends a message only when it differs from the
 * last one seen.
 */
#include "platform/desktop/ConnectionWatch.h"

#include "core/platform/Platform.h"
#include "engine/objects/Objects.h"

namespace platform
{

void ConnectionWatch::OnEnable()
{
    StartRoutine(Watch());
}

engine::Routine ConnectionWatch::Watch()
{
    // The state at the start is not reported, so a listener that needs it has to ask for it.
    for (bool known = Platform::Current().IsConnected();;)
    {
        co_await engine::RealSeconds(1.0f);
        if (const bool isConnected = Platform::Current().IsConnected(); isConnected != known)
        {
            known = isConnected;
            engine::Send(*GetObject(), "OnNetworkConnectivityChanged", isConnected ? "true" : "false");
        }
    }
}

} // namespace platform
