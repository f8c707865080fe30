/*
 * Holds the table from names to category numbers, which is replaced as a whole; an unknown name
 * gives null, and the caller then writes nothing.
 */
#include "core/log/Log2.h"

namespace
{

Log2::ConfigMap s_logConfigMapping;

} // namespace

const Log2::ConfigMap& Log2::LogConfigMapping()
{
    return s_logConfigMapping;
}

void Log2::SetConfigMap(ConfigMap map)
{
    s_logConfigMapping = std::move(map);
}

const int32_t* Log2::FindCategory(std::string_view name)
{
    const auto found = s_logConfigMapping.find(name);
    return found == s_logConfigMapping.end() ? nullptr : &found->second;
}

LogLevel Log2::SingleLevel(LogLevel level)
{
    switch (level)
    {
    case LogLevel::Verbose:
    case LogLevel::Warning:
    case LogLevel::Error:
    case LogLevel::Exception:
        return level;
    default:
        // NoVerbose, for example, is 30, which matches no case.
        return LogLevel::Info;
    }
}
