#pragma once

#include "base/Format.h"

#include <string>
#include <string_view>
#include <vector>

namespace Corvane::Games
{

/// The log of the platform's library, which is the engine's. From any thread.
struct CvLog
{
    static void Log(std::string_view message);
    template <typename... Arguments>
    static void LogF(std::string_view format, const Arguments&... arguments)
    {
        Log(base::Format(format, arguments...));
    }
    /// "a, b"
    static std::string Joined(const std::vector<std::string>& texts);
    static void Error(std::string_view message);
    template <typename... Arguments>
    static void ErrorF(std::string_view format, const Arguments&... arguments)
    {
        Error(base::Format(format, arguments...));
    }
};

} // namespace Corvane::Games
