#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"
#include "core/device/NetworkState.h"
#include "engine/events/Event.h"
#include "online/orbalt/OnlineService.h"

#include <cstdint>

namespace Brenzo::Orbalt::Services
{

/// What time it is for the backend: the device's clock, put right by what the backend said last.
class TimeService final : public OnlineService
{
public:
    static constexpr ServiceName Name{"Time", "1.0"};

    /// How far the clock may be trusted, from not at all to fully.
    enum class Reliability : int32_t
    {
        NoTime,                     // the backend has said nothing yet
        TimeUnreliableDisconnected, // its word was had once
        TimeUnreliableLostFocus,    // the player may have turned the device's clock since
        TimeReliable,
    };
    ENUM_NAMES_IN_CLASS(Reliability, NoTime, TimeUnreliableDisconnected, TimeUnreliableLostFocus, TimeReliable)

    /// That of the game; without one, a clock that nobody has told the time.
    static TimeService& Current();

    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;
    /// Asks the backend, unless its word still holds.
    void Synchronise(bool force);

    // In whole seconds since 1970.
    int64_t ComputedCurrentServerTimeRaw() const;
    base::DateTime ComputedCurrentServerTime() const;
    base::DateTime LastServerTime() const;
    int64_t LocalToServerOffset() const { return LocalToServerOffsetRaw; }

    int64_t LastServerTimeRaw = 0; // 0: none yet
    Reliability ServerTimeReliability = Reliability::NoTime;
    int64_t LocalToServerOffsetRaw = 0; // seconds that the device is behind
    engine::Event<bool, int64_t> Synchronised;

private:
    void OnReply(const Request& request);
    void OnApplicationPaused(bool paused);
    void OnNetworkStateChanged(Core::NetworkState::Status state);
    void LowerReliability(Reliability most);

    engine::Subscription m_pauseSubscription;
    engine::Subscription m_networkSubscription;
};

} // namespace Brenzo::Orbalt::Services
