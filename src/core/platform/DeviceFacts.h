#pragma once

#include <string>

namespace platform
{

/// The installed game and its device, as the system tells of them. What it does not know is empty.
struct DeviceFacts
{
    std::string packageName;
    std::string bundleVersion;         // "1.4.2"
    std::string bundleVersionInternal; // a number that grows with every release
    std::string carrier;
    std::string device; // the model's name
    std::string deviceShort;
    std::string manufacturer;
    bool isTablet = false;
    std::string defaultLanguage; // "de"
    std::string locale;          // the region: "AT"
    std::string systemVersion;
    std::string deviceId; // the same for as long as the game is installed
};

} // namespace platform
