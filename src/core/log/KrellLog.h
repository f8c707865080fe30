#pragma once

#include "core/log/KrellLogConfig.h"

#include <string>

namespace Brenzo::Core::Logging
{

/// Registers categories in code. What designers configured for the name wins, whichever comes first.
class KrellLog
{
public:
    /// The number of the category, for Logging::Log.
    static int32_t CreateCategory(std::string name, const engine::Colour& colour,
                                  LogLevel logLevel = LogLevel::NoVerbose);
    static int32_t CreateCategory(std::string name, ColourEnum colour = ColourEnum::White,
                                  LogLevel logLevel = LogLevel::NoVerbose)
    {
        return CreateCategory(std::move(name), KrellLogConfig::ColourOf(colour), logLevel);
    }
    static int32_t CreateCategory(std::string name, LogLevel logLevel)
    {
        return CreateCategory(std::move(name), ColourEnum::White, logLevel);
    }
};

} // namespace Brenzo::Core::Logging
