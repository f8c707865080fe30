#pragma once

#include "core/log/Log.h"
#include "engine/time/Time.h"

#include <cstdint>
#include <string>

/// Tells the log how long something took: from its making to its end.
class StopwatchLog
{
public:
    StopwatchLog(int32_t category, std::string name) : m_category(category), m_name(std::move(name)) {}
    StopwatchLog(const StopwatchLog&) = delete;
    StopwatchLog& operator=(const StopwatchLog&) = delete;
    ~StopwatchLog()
    {
        Brenzo::Core::Logging::Log::Info(m_category, "{0} took {1}s", m_name, engine::Time::Real() - m_start);
    }

private:
    int32_t m_category;
    std::string m_name;
    double m_start = engine::Time::Real();
};
