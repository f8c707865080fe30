#pragma once

#include "base/StandIn.h"

#include <cstdint>
#include <string>

/// What the backend tells or gives the player. It is only a title yet.
STAND_IN class InboxMessage
{
public:
    /// The one that lasts longer comes first.
    int CompareTo(const InboxMessage& other) const
    {
        return (ExpiryTime < other.ExpiryTime) - (ExpiryTime > other.ExpiryTime);
    }
    bool ForThisDeviceManufacturer() const { return SpecifiedManufacturer == "anymanufacturer"; }
    bool ForThisPlatform() const { return SpecifiedPlatform == "anyplatform"; }

    std::string Title;
    int Type = 0;           // the backend's
    int64_t ExpiryTime = 0; // seconds since 1970
    bool Pinned = false;
    std::string SpecifiedManufacturer = "anymanufacturer";
    std::string SpecifiedPlatform = "anyplatform";
};
