#pragma once

#include "base/StandIn.h"
#include "engine/time/Time.h"

#include <cmath>

/// What time it is for the backend. Nobody asks it yet, so this is the device's clock, which may be wrong.
STAND_IN class TimeService
{
public:
    enum class Reliability
    {
        NoTime,
        TimeUnreliableDisconnected,
        TimeUnreliableLostFocus,
        TimeReliable,
    };

    static TimeService& Current()
    {
        static TimeService service;
        return service;
    }

    /// In whole seconds.
    base::DateTime ComputedCurrentServerTime() const
    {
        const base::TimeSpan sinceEpoch = engine::Time::UtcNow() - base::DateTime::UnixEpoch();
        return base::DateTime::FromUnixSeconds(std::trunc(sinceEpoch.TotalSeconds() + m_offset));
    }
    Reliability ServerTimeReliability() const { return m_reliability; }

    double m_offset = 0.0; // seconds that the device is behind
    Reliability m_reliability = Reliability::NoTime;
};
