#pragma once

#include "core/device/ParametersPlatform.h"
#include "engine/events/Event.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace Brenzo::Core
{

class ProjectConfig;

/// Facts of this build and of the device it runs on, read when the first of them is asked for. Should the device fail
/// to answer, the error reaches whoever asked, and the next one asks again.
class Parameters
{
public:
    static constexpr std::string_view UnknownParamString = "unknown";
    static constexpr int32_t UnknownParamInt = 0;

    // Of the build; empty when it has no project configuration.
    static std::string AppName();
    static std::string AppShortName();
    static std::string BuildNumber();
    static std::string BuildTime();
    static std::string iTunesApplicationId();
    static std::string GooglePlayProjectId();

    // Of the device.
    static const std::string& AppVersion() { return Platform().AppVersion; }
    static const std::string& AppVersionCode() { return Platform().AppVersionCode; }
    static const std::string& BundleIdentifier() { return Platform().BundleIdentifier; }
    static const std::string& Carrier() { return Platform().Carrier; }
    static const std::string& DeviceName() { return Platform().DeviceName; }
    static const std::string& DeviceShortName() { return Platform().DeviceShortName; }
    static const std::string& DeviceType() { return Platform().DeviceType; }
    static const std::string& DeviceManufacturer() { return Platform().DeviceManufacturer; }
    static bool IsTablet() { return Platform().IsTablet; }
    static const std::string& Language() { return Platform().Language; }
    static const std::string& Locale() { return Platform().Locale; }
    static const std::string& OS() { return Platform().OS; }
    static const std::string& OsVersion() { return Platform().OsVersion; }
    static const std::string& UDID() { return Platform().UDID; }
    static const std::string& AdvertisingID() { return Platform().AdvertisingID; }
    static const std::string& AdvertisingIDType() { return Platform().AdvertisingIDType; }
    static bool IsAdvertisingTrackingEnabled() { return Platform().IsAdvertisingTrackingEnabled; }
    static int32_t SecurityScore() { return Platform().SecurityScore; }
    static void SetSecurityScore(int32_t score) { Platform().SecurityScore = score; }

    /// Starts of the game and returns to it, since it was installed.
    static int32_t SessionCount();

    /// The next question reads everything anew. For tests.
    static void Forget() { s_instance.reset(); }

private:
    static constexpr std::string_view SessionCountKey = "param:sc";

    Parameters();
    static ParametersPlatform& Platform();
    static std::string BuildText(std::string ProjectConfig::* text);
    static void CountSession();

    static inline std::unique_ptr<Parameters> s_instance;

    ParametersPlatform m_parameters;
    engine::Subscription m_pauseSubscription;
};

} // namespace Brenzo::Core
