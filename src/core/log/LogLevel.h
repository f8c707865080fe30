#pragma once

#include "base/Enum.h"

#include <cstdint>

namespace Brenzo::Core::Logging
{

/// A message has one of the single levels; a logger writes a set of them.
enum class LogLevel : int32_t
{
    None = 0,
    Verbose = 1,
    Info = 2,
    Warning = 4,
    Error = 8,
    Exception = 16,
    NoVerbose = Info | Warning | Error | Exception,
    All = NoVerbose | Verbose,
};
ENUM_NAMES(LogLevel, None, Verbose, Info, Warning, Error, Exception, NoVerbose, All)

constexpr LogLevel operator|(LogLevel a, LogLevel b)
{
    return static_cast<LogLevel>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}
constexpr bool Overlap(LogLevel a, LogLevel b)
{
    return (static_cast<int32_t>(a) & static_cast<int32_t>(b)) != 0;
}

} // namespace Brenzo::Core::Logging
