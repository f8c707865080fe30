#pragma once

#include "core/log/LogLevel.h"
#include "engine/maths/Colour.h"

#include <string>

namespace Brenzo::Core::Logging
{

/// Registers categories in code. What designers configured for the name wins, whichever comes first.
class KrellLog
{
public:
    /// The number of the category, for Logging::Log.
    static int32_t CreateCategory(std::string name, engine::Colour colour = engine::Colour::White(),
                                  LogLevel logLevel = LogLevel::NoVerbose);
    static int32_t CreateCategory(std::string name, LogLevel logLevel)
    {
        return CreateCategory(std::move(name), engine::Colour::White(), logLevel);
    }
};

} // namespace Brenzo::Core::Logging
