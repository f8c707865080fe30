#pragma once

#include "base/Format.h"
#include "core/log/ILogger.h"

#include <array>
#include <concepts>
#include <cstdint>
#include <typeinfo>

namespace Brenzo::Core::Logging
{

/// Hands each message to the loggers of its category. Categories are known by the number given at their registration;
/// an unknown one writes nothing.
class Log
{
public:
    // With arguments the message is a format ("{0}"); without them it is written as it is.
    template <typename... Arguments>
    static void Verbose(int32_t category, std::string_view message, const Arguments&... arguments)
    {
        TryLog(LogLevel::Verbose, category, message, arguments...);
    }
    template <typename... Arguments>
    static void Info(int32_t category, std::string_view message, const Arguments&... arguments)
    {
        TryLog(LogLevel::Info, category, message, arguments...);
    }
    template <typename... Arguments>
    static void Warning(int32_t category, std::string_view message, const Arguments&... arguments)
    {
        TryLog(LogLevel::Warning, category, message, arguments...);
    }
    template <typename... Arguments>
    static void Error(int32_t category, std::string_view message, const Arguments&... arguments)
    {
        TryLog(LogLevel::Error, category, message, arguments...);
    }
    template <typename... Arguments>
    static void Exception(int32_t category, std::string_view message, const Arguments&... arguments)
    {
        TryLog(LogLevel::Exception, category, message, arguments...);
    }
    template <typename... Arguments>
    static void TryLog(LogLevel level, int32_t category, std::string_view message, const Arguments&... arguments)
    {
        if constexpr (sizeof...(Arguments) == 0)
            Write(level, category, message);
        else if (CanLog(level, category)) // some arguments are turned into text on the way
            Write(level, category, message, std::array{base::FormatArgument(arguments)...});
    }

    /// Whether anyone would write it: worth asking before a message that is costly to build.
    static bool CanLog(LogLevel level, int32_t category);

    /// The category of the configuration, made when there is none, with a logger of type T on the right configuration:
    /// an installed one replaces placeholders, and no placeholder replaces an installed one.
    template <std::derived_from<ILogger> T>
    static int32_t CreateOrGetCategoryWithLogger(std::shared_ptr<const ILogConfig> config)
    {
        return CreateOrGetCategory(std::move(config), typeid(T),
                                   []() -> std::unique_ptr<ILogger> { return std::make_unique<T>(); });
    }
    static void AddLogger(std::unique_ptr<ILogger> logger, std::shared_ptr<const ILogConfig> config, int32_t category);

private:
    static void Write(LogLevel level, int32_t category, std::string_view message);
    static void Write(LogLevel level, int32_t category, std::string_view format,
                      std::span<const base::FormatArgument> arguments);
    static int32_t CreateOrGetCategory(std::shared_ptr<const ILogConfig> config, const std::type_info& loggerType,
                                       std::unique_ptr<ILogger> (*makeLogger)());
};

} // namespace Brenzo::Core::Logging
