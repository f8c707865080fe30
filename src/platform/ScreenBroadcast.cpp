/*
 * Ties the names that the system's side calls to the broadcast methods, and handles the end of a
 * broadcast.
 */
#include "platform/ScreenBroadcast.h"

#include "engine/types/TypeBuilder.h"

namespace Brenzo::Social
{

void ScreenBroadcast::Describe(engine::TypeBuilder<ScreenBroadcast>& type)
{
    type.Method("StartBroadcast", &ScreenBroadcast::StartBroadcast)
        .Method("OnStartBroadcast", &ScreenBroadcast::OnStartBroadcast)
        .Method("OnStopBroadcast", &ScreenBroadcast::OnStopBroadcast)
        .Method("OnStartBroadcastError", &ScreenBroadcast::OnStartBroadcastError)
        .Method("OnStopBroadcastError", &ScreenBroadcast::OnStopBroadcastError);
}

void ScreenBroadcast::OnStopBroadcast()
{
    // Cleared before the event, so listeners that read the flag already see that the broadcast is
    // over.
    IsBroadcasting = false;
    OnBroadcastStop.Raise();
}

} // namespace Brenzo::Social
