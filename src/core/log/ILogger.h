#pragma once

#include "core/log/LogLevel.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace base
{
class FormatArgument;
}

namespace Brenzo::Core::Logging
{

/// How one kind of logger writes one category.
class ILogConfig
{
public:
    virtual ~ILogConfig() = default;
    virtual const std::string& CategoryName() const = 0;
    virtual LogLevel EnabledLogLevels() const = 0;
    /// Made in code, until the one that designers wrote is installed.
    virtual bool PlaceHolder() const = 0;
    virtual std::unique_ptr<ILogConfig> Clone() const = 0;
};

/// Writes the messages of one category somewhere.
class ILogger
{
public:
    virtual ~ILogger() = default;
    /// Takes a configuration in place of an earlier one; one made for another kind of logger is an InvalidCastError.
    virtual void Initialize(std::shared_ptr<const ILogConfig> config) = 0;
    virtual bool CanLog(LogLevel level) const = 0;
    virtual bool IsPlaceHolder() const = 0;
    virtual void Log(LogLevel level, std::string_view message) = 0;
    /// "{0}", "{1:X2}"; an unmatched brace or a missing argument is a FormatError.
    virtual void Log(LogLevel level, std::string_view format, std::span<const base::FormatArgument> arguments) = 0;
};

} // namespace Brenzo::Core::Logging
