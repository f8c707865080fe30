#pragma once

#include "engine/objects/Component.h"
#include "telemetry/AnalyticEvent.h"
#include "telemetry/AnalyticsPerformanceTimer.h"
#include "telemetry/AnalyticsProvider.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Tells the makers how the game is played, through whatever providers it carries. What fails there costs nobody else
/// anything.
///
/// The static calls work from anywhere at any time; while there is no Analytics they do nothing.
class Analytics : public engine::Component
{
    ENGINE_TYPE(Analytics, engine::Component)

public:
    /// None before the game has made it.
    static Analytics* Instance() { return s_instance.get(); }

    static AnalyticEvent Event(std::string_view name) { return AnalyticEvent(name); }
    static void Send(const AnalyticEvent& event);
    /// A "User Info" with what is known of the device. It is not sent yet.
    static AnalyticEvent UserInfoEvent();
    static void SetUserId(const std::string& userId);

    static void StartExperiment(const std::string& name);
    static void EndExperiment();
    static void StartTimer(const std::string& name);
    static void StopAllTimers();
    /// How far what is timed has come; nothing while no timer runs.
    static void LogTimerProgress(std::string_view tag);

    static void ResumeSession();
    static void PauseSession();

    std::vector<engine::Ref<AnalyticsProvider>> Providers;

protected:
    void OnCreate() override { s_instance = this; }
    void OnStart() override;
    void OnAppFocus(bool focused) override;

private:
    template <typename Action>
    static void ForEachProvider(const Action& action);
    /// The same, but an error of one provider does not keep the others from their turn.
    template <typename Action>
    static void Try(const Action& action);

    static inline engine::Ref<Analytics> s_instance;

    std::optional<AnalyticsPerformanceTimer> m_currentTimer;
};
