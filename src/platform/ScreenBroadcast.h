#pragma once

#include "core/components/Singleton.h"
#include "engine/events/Event.h"

#include <string>

namespace Brenzo::Social
{

/// Shows the game live to others. No system of ours can, so a start is reported at once and nothing else happens.
class ScreenBroadcast : public Core::Singleton<ScreenBroadcast>
{
    ENGINE_TYPE(ScreenBroadcast, engine::Component)

public:
    bool IsBroadcasting = false;
    engine::Event<const std::string&> OnBroadcastStart; // with its address
    engine::Event<> OnBroadcastStop;
    engine::Event<const std::string&> OnBroadcastStartError;
    engine::Event<const std::string&> OnBroadcastStopError;

    static bool ReplayKitEnabled() { return true; }
    static bool BroadcastAvailable() { return true; }
    void StartBroadcast() { OnStartBroadcast("broadcast"); }
    void StopBroadcast() {}
    void PauseBroadcast() {}
    void ToggleCamera() {}
    void ToggleMicrophone() {}
    void PositionCamera(float, float) {}

    // The system's side calls these by name.
    void OnStartBroadcast(std::string address) { OnBroadcastStart.Raise(address); }
    void OnStopBroadcast();
    void OnStartBroadcastError(std::string error) { OnBroadcastStartError.Raise(error); }
    void OnStopBroadcastError(std::string error) { OnBroadcastStopError.Raise(error); }
};

} // namespace Brenzo::Social
