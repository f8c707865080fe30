/*
 * Passes events, user, sessions and speed measurements on to each provider in the list of the one
 * Analytics component. Events are built up by chained Add calls and leave through Send. Most calls
 * go through Try, which holds back the errors of a provider, while start, resume and pause use
 * ForEachProvider directly. One local timer runs beside those of the providers and writes progress
 * to the log.
 */
#include "telemetry/Analytics.h"

#include "base/Format.h"
#include "core/device/Parameters.h"
#include "engine/types/TypeBuilder.h"

#include <exception>

using Brenzo::Core::Parameters;

AnalyticEvent& AnalyticEvent::Add(std::string_view name, Value value)
{
    const auto* text = std::get_if<std::string>(&value);
    // An empty text does not erase either: after "A" was set to "x", adding "" to "A" leaves "x".
    if (!text || !text->empty())
        Attributes.Set(name, std::move(value));
    return *this;
}

void AnalyticEvent::Send() const
{
    Analytics::Send(*this);
}

std::string AnalyticEvent::ToText(const Value& value)
{
    return std::visit([](const auto& scalar) { return base::ToText(scalar); }, value);
}

void Analytics::Describe(engine::TypeBuilder<Analytics>& type)
{
    type.Field("Providers", &Analytics::Providers);
}

// Empty entries of the list are passed over. An exception from the action ends the loop and
// reaches the caller.
template <typename Action>
void Analytics::ForEachProvider(const Action& action)
{
    if (!s_instance)
        return;
    for (const engine::Ref<AnalyticsProvider>& provider : s_instance->Providers)
        if (provider)
            action(*provider);
}

// The try block sits inside the loop, so the next provider still gets its turn. Only what derives
// from std::exception is held back.
template <typename Action>
void Analytics::Try(const Action& action)
{
    ForEachProvider([&](AnalyticsProvider& provider) {
        try
        {
            action(provider);
        }
        catch (const std::exception&) // a service that fails is not the player's trouble
        {}
    });
}

void Analytics::OnStart()
{
    ForEachProvider([](AnalyticsProvider& provider) { provider.InitialiseProvider(); });
}

void Analytics::OnAppFocus(bool focused)
{
    focused ? ResumeSession() : PauseSession();
}

void Analytics::ResumeSession()
{
    ForEachProvider([](AnalyticsProvider& provider) { provider.ResumeSession(); });
}

void Analytics::PauseSession()
{
    ForEachProvider([](AnalyticsProvider& provider) { provider.PauseSession(); });
}

void Analytics::Send(const AnalyticEvent& event)
{
    Try([&](AnalyticsProvider& provider) { provider.Send(event); });
}

// Parameters that come as empty text leave no attribute, so a receiver cannot count on all of
// these names.
AnalyticEvent Analytics::UserInfoEvent()
{
    return Event("User Info")
        .Add("Platform", Parameters::OS())
        .Add("OS", Parameters::OsVersion())
        .Add("Version", Parameters::AppVersion())
        .Add("VersionCode", Parameters::AppVersionCode())
        .Add("Language", Parameters::Language())
        .Add("Locale", Parameters::Locale())
        .Add("Device", Parameters::DeviceName())
        .Add("DeviceType", Parameters::DeviceType())
        .Add("Carrier", Parameters::Carrier())
        .Add("publisherID", Parameters::UDID());
}

void Analytics::SetUserId(const std::string& userId)
{
    Try([&](AnalyticsProvider& provider) { provider.SetUserID(userId); });
}

void Analytics::StartExperiment(const std::string& name)
{
    Try([&](AnalyticsProvider& provider) { provider.BeginExperiment(name); });
}

void Analytics::EndExperiment()
{
    Try([](AnalyticsProvider& provider) { provider.EndExperiment(); });
}

void Analytics::StartTimer(const std::string& name)
{
    Try([&](AnalyticsProvider& provider) { provider.StartTimer(name); });
    // A timer that already runs stays: after starting "A" and then "B", the providers have heard
    // of both, but there is still one local timer. It takes StopAllTimers to make room for
    // another.
    if (s_instance && !s_instance->m_currentTimer)
        s_instance->m_currentTimer.emplace(name);
}

void Analytics::StopAllTimers()
{
    Try([](AnalyticsProvider& provider) { provider.StopAllTimers(); });
    if (s_instance)
        s_instance->m_currentTimer.reset();
}

void Analytics::LogTimerProgress(std::string_view tag)
{
    if (s_instance && s_instance->m_currentTimer)
        s_instance->m_currentTimer->LogProgress(tag);
}
