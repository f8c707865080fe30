/*
 * Measures sessions and keeps their totals across starts of the game in KeyValueStorage. Boot
 * comes first, then BootFinished, which opens the first session; after that a pause ends the
 * session and a return begins a new one. StartSession reads the stored values, brings them up to
 * date and writes them back, and EndSession adds the time played. The queries calculate from these
 * fields and the current time.
 */
#include "telemetry/SessionTracking.h"

#include "core/log/Log2.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/time/Time.h"

using base::DateTime;
using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

// Compares calendar days in local time, not spans of 24 hours: 23:50 and 00:10 are ten minutes
// apart but on different days.
bool IsSameDayHere(DateTime one, DateTime other)
{
    return one.ToLocalTime().Date() == other.ToLocalTime().Date();
}

/// What is stored under the key. What is not there yet becomes the given value.
template <typename T>
T Stored(std::string_view key, T otherwise)
{
    // Only reads. A value that was missing stays missing until StartSession stores it.
    return KeyValueStorage::TryGetValue<T>(key).value_or(otherwise);
}

} // namespace

void SessionTracking::Boot()
{
    m_timeSinceBoot = static_cast<float>(engine::Time::Real());
    m_bootStartTime = engine::Time::UtcNow();
    m_isColdBoot = true;
}

void SessionTracking::BootFinished()
{
    // Time and flag are set before the session starts, because its log already reports both.
    m_bootFinishTime = engine::Time::UtcNow();
    m_isBootFinished = true;
    StartSession();
}

void SessionTracking::OnAppPause(bool paused)
{
    // Before the boot is finished there is no session that a pause could end.
    if (m_isBootFinished)
        paused ? EndSession() : StartSession();
}

void SessionTracking::StartSession()
{
    // Listeners are called before the fields change, so they still see the values of the previous
    // session.
    OnSessionStart.Raise();
    m_sessionStartTime = engine::Time::UtcNow();
    // The old start has to be read before the new one replaces it. On the very first start nothing
    // is stored, and both times are equal.
    m_lastSessionStartTime = Stored(LAST_SESSION_START_TIME, m_sessionStartTime);
    KeyValueStorage::SetValue(LAST_SESSION_START_TIME, m_sessionStartTime);

    // Equal times therefore mean the first session: 1 + 0 = 1. The next start finds 1 and an older
    // time, and makes it 2.
    m_lifetimeSessionCount = Stored(SESSION_COUNT, 1) + (m_lastSessionStartTime != m_sessionStartTime ? 1 : 0);
    KeyValueStorage::SetValue(SESSION_COUNT, m_lifetimeSessionCount);
    // Counts days with a start, not days gone by: a return after five days adds one, a second
    // session on the same day none.
    m_lifetimeActiveDaysAtSessionStart =
        Stored(ACTIVE_DAYS, 1) + (IsSameDayHere(m_sessionStartTime, m_lastSessionStartTime) ? 0 : 1);
    KeyValueStorage::SetValue(ACTIVE_DAYS, m_lifetimeActiveDaysAtSessionStart);

    // After a warm return EndSession has left the time in memory. On the very first start it falls
    // back to the session's start, so SecondsBetweenSessions is 0.
    if (m_isColdBoot)
        m_lastSessionEndTime = Stored(LAST_SESSION_END_TIME, m_sessionStartTime);
    m_lifetimeSessionTimeAtSessionStart = Stored(TOTAL_SESSION_TIME, 0.0);
    KeyValueStorage::SetValue(TOTAL_SESSION_TIME, m_lifetimeSessionTimeAtSessionStart);

    m_firsteverSessionTime = Stored(FIRST_SESSION_TIME, m_sessionStartTime);
    // Written once and then left alone by later sessions.
    if (!KeyValueStorage::Contains(FIRST_SESSION_TIME))
        KeyValueStorage::SetValue(FIRST_SESSION_TIME, m_firsteverSessionTime);
    LogState("******************** Session Start ********************");
    KeyValueStorage::Flush();
}

void SessionTracking::EndSession()
{
    OnSessionEnd.Raise();
    m_isColdBoot = false;
    // Logged before the end time is renewed, so that SecondsBetweenSessions still tells the gap
    // before this session; afterwards it would turn negative.
    LogState("******************** Session End ********************");
    m_lastSessionEndTime = engine::Time::UtcNow();
    KeyValueStorage::SetValue(LAST_SESSION_END_TIME, m_lastSessionEndTime);
    // The total at the start plus this session: 600 seconds stored and 120 played give 720, which
    // the next start reads.
    KeyValueStorage::SetValue(TOTAL_SESSION_TIME, SecondsPlayedSinceFirstBoot());
    KeyValueStorage::Flush();
}

double SessionTracking::SecondsSinceSessionStart() const
{
    return (engine::Time::UtcNow() - m_sessionStartTime).TotalSeconds();
}

double SessionTracking::SecondsBetweenSessions() const
{
    return (m_sessionStartTime - m_lastSessionEndTime).TotalSeconds();
}

double SessionTracking::SecondsSinceBootStart() const
{
    return (engine::Time::UtcNow() - m_bootStartTime).TotalSeconds();
}

double SessionTracking::SecondsToCompleteBoot() const
{
    return (m_bootFinishTime - m_bootStartTime).TotalSeconds();
}

double SessionTracking::SecondsPlayedSinceFirstBoot() const
{
    return m_lifetimeSessionTimeAtSessionStart + SecondsSinceSessionStart();
}

int32_t SessionTracking::DaysActive() const
{
    // A session that runs past midnight counts the new day at once, without storing it; the next
    // start adds it to the stored number.
    return m_lifetimeActiveDaysAtSessionStart + (IsSameDayHere(engine::Time::UtcNow(), m_sessionStartTime) ? 0 : 1);
}

void SessionTracking::LogState(std::string_view heading) const
{
    const auto log = [](std::string_view format, const auto&... values) {
        Log2::Log(LogLevel::Info, Log2::Analytics, format, values...);
    };
    log(heading);
    log("FirstEverSessionTime: {0}", m_firsteverSessionTime);
    log("BootStartTime: {0}", m_bootStartTime);
    log("SessionStartTime: {0}", m_sessionStartTime);
    log("LastSessionStartTime: {0}", m_lastSessionStartTime);
    log("LastSessionEndTime: {0}", m_lastSessionEndTime);
    log("BootFinishTime: {0}", m_bootFinishTime);
    log("IsColdBoot: {0}", m_isColdBoot);
    log("IsBootFinished: {0}", m_isBootFinished);
    log("LifeTimeSessionTimeAtSessionStart : {0}", m_lifetimeSessionTimeAtSessionStart);
    log("LifeTimeActiveDaysAtSessionStart : {0}", m_lifetimeActiveDaysAtSessionStart);
    log("LifeTimeSessionCount : {0}", m_lifetimeSessionCount);
    log("SecondsSinceSessionStart : {0}", SecondsSinceSessionStart());
    log("SecondsBetweenSessions : {0}", SecondsBetweenSessions());
    log("SecondsSinceBootStart : {0}", SecondsSinceBootStart());
    log("SecondsToCompleteBoot : {0}", SecondsToCompleteBoot());
    log("SecondsPlayedSinceFirstBoot : {0}", SecondsPlayedSinceFirstBoot());
    log("DaysActive : {0}", DaysActive());
}
