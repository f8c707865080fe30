#pragma once

#include "core/platform/DeviceFacts.h"

#include <cstdint>
#include <string>

namespace Brenzo::Core
{

/// The device as the backend, the inbox and the statistics know it. What the system cannot tell is "unknown".
struct ParametersPlatform
{
    explicit ParametersPlatform(const platform::DeviceFacts& facts);

    std::string AppVersion;
    std::string AppVersionCode;
    std::string BundleIdentifier;
    std::string Carrier;
    std::string DeviceName;
    std::string DeviceShortName;
    std::string DeviceType; // "phone" or "tablet"
    std::string DeviceManufacturer;
    bool IsTablet;
    std::string Language; // "de"
    std::string Locale;   // "AT"
    std::string OS;
    std::string OsVersion;
    std::string UDID;
    int32_t SecurityScore;
    std::string AdvertisingID; // always empty, like its type: the game asks for none
    std::string AdvertisingIDType;
    bool IsAdvertisingTrackingEnabled = false;
};

} // namespace Brenzo::Core
