#pragma once

#include "engine/routines/Routine.h"
#include "telemetry/AnalyticsProvider.h"
#include "telemetry/providers/AnalyticsService.h"
#include "telemetry/providers/PerformanceRecorder.h"

#include <functional>
#include <set>
#include <string>

/// Hands all to the engine's analytics, and asks again while they are not ready.
class KrellAnalyticsProvider : public AnalyticsProvider
{
    ENGINE_TYPE_PLAIN(KrellAnalyticsProvider, AnalyticsProvider)

public:
    static constexpr int NUM_RETRIES_ON_FAILURE = 5;

    void ResumeSession() override {}
    void PauseSession() override {}
    void Send(const AnalyticEvent& event) override;
    void MonetisationEvent(const Purchase& purchase) override;
    void BeginExperiment(const std::string& name) override { m_recorder.BeginExperiment(name); }
    void EndExperiment() override { m_recorder.EndExperiment(); }
    void StartTimer(const std::string& name) override { m_recorder.StartTimer(name); }
    void StopAllTimers() override { m_recorder.StopTimer(); }

private:
    using Attempt = std::function<AnalyticsService::Result()>;

    /// A second apart, as long as there are retries left.
    static void Try(const std::string& name, const Attempt& attempt, int retries);
    static engine::Routine TryLater(std::string name, Attempt attempt, int retries);

    static inline const std::set<std::string, std::less<>> s_keysToSkip = {"Receipt"};
    static inline base::OrderedMap<std::string, std::string> s_keyReplacements; // names that the service knows better

    PerformanceRecorder m_recorder;
};
