/*
 * Notes the clock and frame number under a name at the start, and at the end sends the differences
 * to AnalyticsService. An experiment and a timer run independently, one of each at a time, and an
 * empty name marks that none is running.
 */
#include "telemetry/providers/PerformanceRecorder.h"

#include "engine/time/Time.h"
#include "telemetry/providers/AnalyticsService.h"

#include <utility>

PerformanceRecorder::Start PerformanceRecorder::Now(const std::string& name)
{
    return {name, engine::Time::Real(), engine::Time::Frame()};
}

void PerformanceRecorder::BeginExperiment(const std::string& name)
{
    m_experiment = Now(name);
}

void PerformanceRecorder::EndExperiment()
{
    // Emptying the slot here makes a second end send nothing. Frame 100 at 2 s to frame 400 at 7 s
    // gives 300 frames in 5 seconds.
    const Start start = std::exchange(m_experiment, {});
    if (!start.name.empty())
        AnalyticsService::Current().CustomEvent("Experiment", {{"Name", start.name},
                                                               {"Frames", engine::Time::Frame() - start.frame},
                                                               {"Seconds", engine::Time::Real() - start.time}});
}

void PerformanceRecorder::StartTimer(const std::string& name)
{
    m_timer = Now(name);
}

void PerformanceRecorder::StopTimer()
{
    const Start start = std::exchange(m_timer, {});
    if (!start.name.empty())
        AnalyticsService::Current().CustomEvent("Timer",
                                                {{"Name", start.name}, {"Seconds", engine::Time::Real() - start.time}});
}
