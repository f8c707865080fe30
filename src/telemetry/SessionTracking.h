#pragma once

#include "base/DateTime.h"
#include "core/components/Singleton.h"
#include "engine/events/Event.h"

#include <cstdint>
#include <string_view>

/// How long the game takes to start, when it is played and for how long. A session begins when the game has started or
/// comes back from the background, and ends when it goes there. Times are in UTC, durations in seconds.
class SessionTracking : public Brenzo::Core::Singleton<SessionTracking>
{
    ENGINE_TYPE_PLAIN(SessionTracking, engine::Component)

public:
    // Where the save keeps it all.
    static constexpr std::string_view FIRST_SESSION_TIME = "str:fs";
    static constexpr std::string_view LAST_SESSION_START_TIME = "str:lss";
    static constexpr std::string_view LAST_SESSION_END_TIME = "str:lse";
    static constexpr std::string_view SESSION_COUNT = "str:sc";
    static constexpr std::string_view ACTIVE_DAYS = "str:ad";
    static constexpr std::string_view TOTAL_SESSION_TIME = "str:ov";

    // Raised before anything below changes.
    engine::Event<> OnSessionStart;
    engine::Event<> OnSessionEnd;

    /// The first thing that the game does.
    void Boot();
    /// Its first screens are there.
    void BootFinished();

    bool IsColdBoot() const { return m_isColdBoot; } // the game has not been in the background yet
    double SecondsSinceSessionStart() const;
    float SecondsSinceBootTime() const { return m_timeSinceBoot; } // from the program's start to the call of Boot
    double SecondsBetweenSessions() const;
    double SecondsSinceBootStart() const;
    double SecondsToCompleteBoot() const;

    // Over the whole life of the save
    double SecondsPlayedSinceFirstBoot() const;
    base::DateTime Cohort() const { return m_firsteverSessionTime; }
    int32_t SessionCount() const { return m_lifetimeSessionCount; }
    int32_t SessionsSinceFirstBoot() const { return m_lifetimeSessionCount; }
    int32_t DaysActive() const; // by the player's calendar

protected:
    void OnAppPause(bool paused) override;

private:
    void StartSession();
    void EndSession();
    void LogState(std::string_view heading) const;

    base::DateTime m_firsteverSessionTime;
    base::DateTime m_bootStartTime;
    base::DateTime m_bootFinishTime;
    base::DateTime m_sessionStartTime;
    base::DateTime m_lastSessionStartTime;
    base::DateTime m_lastSessionEndTime;
    float m_timeSinceBoot = 0.0f;
    bool m_isColdBoot = true;
    bool m_isBootFinished = false;
    double m_lifetimeSessionTimeAtSessionStart = 0.0;
    int32_t m_lifetimeActiveDaysAtSessionStart = 0;
    int32_t m_lifetimeSessionCount = 0;
};
