#pragma once

#include "base/Enum.h"
#include "core/components/SingletonBehaviour.h"
#include "engine/events/Event.h"

#include <cstdint>
#include <string>

namespace Brenzo::Core
{

/// Whether the device is online, and a word when that changes.
class NetworkState : public SingletonBehaviour<NetworkState>
{
    ENGINE_TYPE(NetworkState, engine::Component)

public:
    enum class Status : int32_t
    {
        Offline = 0,
        Online = 1,
    };
    ENUM_NAMES_IN_CLASS(Status, Offline, Online)

    static Status CurrentState();
    static engine::Event<Status>& NetworkStateChanged();

    /// Called by name: "true", in any case, is online, and all else is offline.
    void OnNetworkConnectivityChanged(std::string isConnected);

protected:
    void OnCreate() override;

private:
    void SetState(Status state);

    Status m_currentState = Status::Offline;
    engine::Event<Status> m_networkStateChanged;
};

} // namespace Brenzo::Core
