#pragma once

#include <string>

/// Measures frame rates and loads under names, and tells AnalyticsService of each when it ends.
class PerformanceRecorder
{
public:
    /// Takes the place of one that runs.
    void BeginExperiment(const std::string& name);
    void EndExperiment();
    void StartTimer(const std::string& name);
    void StopTimer();

private:
    struct Start
    {
        std::string name; // empty: nothing runs
        double time = 0.0;
        int frame = 0;
    };
    static Start Now(const std::string& name);

    Start m_experiment;
    Start m_timer;
};
