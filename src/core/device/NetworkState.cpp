/*
 * Holds the last known connection state in a singleton and raises an event when it changes.
 * OnCreate asks the platform once and then registers this object's name for later reports; both
 * ways end in SetState.
 */
#include "core/device/NetworkState.h"

#include "base/Text.h"
#include "core/platform/Platform.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core
{

void NetworkState::Describe(engine::TypeBuilder<NetworkState>& type)
{
    type.Method("OnNetworkConnectivityChanged", &NetworkState::OnNetworkConnectivityChanged);
}

NetworkState::Status NetworkState::CurrentState()
{
    return Instance().m_currentState;
}

engine::Event<NetworkState::Status>& NetworkState::NetworkStateChanged()
{
    return Instance().m_networkStateChanged;
}

void NetworkState::OnCreate()
{
    platform::Platform& platform = platform::Platform::Current();
    SetState(platform.IsConnected() ? Status::Online : Status::Offline);
    platform.SetNetworkReceiver(GetObject()->Name());
}

void NetworkState::OnNetworkConnectivityChanged(std::string isConnected)
{
    SetState(base::EqualsIgnoreCase(base::Trim(isConnected), "true") ? Status::Online : Status::Offline);
}

void NetworkState::SetState(Status state)
{
    // The state begins as Offline, so a start without a connection raises nothing.
    if (state == m_currentState)
        return;
    // Stored before the event, so that a listener asking for CurrentState gets the new one.
    m_currentState = state;
    m_networkStateChanged.Raise(state);
}

} // namespace Brenzo::Core
