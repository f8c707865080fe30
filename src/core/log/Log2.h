#pragma once

#include "base/OrderedMap.h"
#include "core/log/Log.h"

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

using Brenzo::Core::Logging::LogLevel;

/// Logs by the name of a category. Only the names that designers configured are known; others write nothing.
class Log2
{
public:
    static constexpr std::string_view Core = "Core";
    static constexpr std::string_view GameObjectPool = "GameObjectPool";
    static constexpr std::string_view Platform = "Platform";
    static constexpr std::string_view Analytics = "Analytics";
    static constexpr std::string_view Spotlight = "Spotlight";
    static constexpr std::string_view Online = "Online";
    static constexpr std::string_view Misc = "Misc";
    static constexpr std::string_view Notifications = "Core";
    static constexpr std::string_view Store = "Store";
    static constexpr std::string_view RemoteConfig = "RemoteConfig";
    static constexpr std::string_view Corvanex = "Corvane";

    /// With arguments the message is a format ("{0}"); without them it is written as it is.
    template <typename... Arguments>
    static void Log(LogLevel level, std::string_view configName, std::string_view message,
                    const Arguments&... arguments)
    {
        if (const int32_t* category = FindCategory(configName))
            Log(level, *category, message, arguments...);
    }
    template <typename... Arguments>
    static void Log(LogLevel level, int32_t configCategory, std::string_view message, const Arguments&... arguments)
    {
        using Brenzo::Core::Logging::Log;
        if (level != LogLevel::None && Log::CanLog(level, configCategory))
            Log::TryLog(SingleLevel(level), configCategory, message, arguments...);
    }
    static void LogMisc(LogLevel level, std::string_view message) { Log(level, Misc, message); }

    using ConfigMap = std::unordered_map<std::string, int32_t, base::TextHash, std::equal_to<>>;
    /// Empty until the start-up installer has run.
    static const ConfigMap& LogConfigMapping();
    static void SetConfigMap(ConfigMap map);

private:
    static const int32_t* FindCategory(std::string_view name);
    /// Combined levels are sent as information.
    static LogLevel SingleLevel(LogLevel level);
};
