#include "telemetry/SessionTracking.h"

#include "core/storage/SaveFolder.h"
#include "engine/Probe.h"
#include "engine/time/Time.h"
#include "profile/PlayerStats.h"
#include "telemetry/RunTrackingStats.h"
#include "telemetry/TrackingStorage.h"
#include "weapons/crates/WeaponCrateManager.h"

#include <gmock/gmock.h>

using base::DateTime;
using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

class Sessions : public engine::test::EngineTest
{
protected:
    /// Noon, by the player's clocks.
    static void GoTo(int day, int hour, int minute = 0)
    {
        engine::Time::SetUtcNow(
            DateTime(2026, 3, day, hour, minute, 0, 0, base::DateTimeKind::Local).ToUniversalTime());
    }
    static void Boot()
    {
        SessionTracking::Instance()->Boot();
        SessionTracking::Instance()->BootFinished();
    }
    void Pause(bool paused)
    {
        m_engine.SetPaused(paused);
        m_engine.Step(0.0f);
    }
    /// Sessions, active days and seconds.
    static std::string Stored()
    {
        return KeyValueStorage::GetValue(SessionTracking::SESSION_COUNT, "-").ToString() + " " +
               KeyValueStorage::GetValue(SessionTracking::ACTIVE_DAYS, "-").ToString() + " " +
               KeyValueStorage::GetValue(SessionTracking::TOTAL_SESSION_TIME, "-").ToString();
    }

    Brenzo::Core::Storage::SaveFolder m_save;
};

TEST_F(Sessions, AreCountedWithTheirDaysAndSeconds)
{
    GoTo(7, 12);
    SessionTracking::Instance()->Boot();
    Pause(true); // too early to count
    Pause(false);
    EXPECT_EQ(Stored(), "- - -");
    SessionTracking::Instance()->BootFinished();
    EXPECT_EQ(Stored(), "1 1 0");
    const DateTime first = KeyValueStorage::GetValue(SessionTracking::FIRST_SESSION_TIME, DateTime());
    EXPECT_EQ(first, KeyValueStorage::GetValue(SessionTracking::LAST_SESSION_START_TIME, DateTime()).ToDateTime());

    GoTo(7, 12, 2);
    Pause(true);
    EXPECT_EQ(Stored(), "1 1 120");
    GoTo(7, 23, 50);
    Pause(false);
    EXPECT_EQ(Stored(), "2 1 120");
    GoTo(8, 0, 10); // played on past midnight
    EXPECT_EQ(SessionTracking::Instance()->DaysActive(), 2);
    Pause(true);
    GoTo(8, 1);
    Pause(false);
    EXPECT_EQ(Stored(), "3 2 1320");

    Brenzo::Core::Storage::Restart();
    EXPECT_EQ(SessionTracking::Instance()->Cohort(), first);
    Boot();
    EXPECT_EQ(SessionTracking::Instance()->Cohort(), first);
}

TEST_F(Sessions, AreAnnouncedBeforeAnythingChanges)
{
    GoTo(7, 12);
    Boot();
    std::vector<int32_t> seen;
    SessionTracking* const tracking = SessionTracking::Instance();
    tracking->OnSessionStart.Add(tracking, [&] { seen.push_back(tracking->SessionCount()); });
    tracking->OnSessionEnd.Add(tracking, [&] { seen.push_back(tracking->IsColdBoot()); });
    Pause(true);
    GoTo(7, 13);
    Pause(false);
    EXPECT_THAT(seen, testing::ElementsAre(1, 1));
    EXPECT_EQ(tracking->SessionCount(), 2);
    EXPECT_FALSE(tracking->IsColdBoot());
}

TEST_F(Sessions, ARunsStatisticsCountFromItsStart)
{
    RunTrackingStats run;
    run.Initialise();
    WeaponCrateManager::GrenadeCollected.Raise(9);
    run.ResetRunStatistics();
    EXPECT_EQ(run.AverageFPS(), 0.0f);
    WeaponCrateManager::GrenadeCollected.Raise(3);
    for (const int slot : {0, 1, 1, 5, -1})
        PlayerStats::ZombieKilled.Raise(slot);
    for (const float seconds : {0.1f, 0.0f, 0.1f}) // the game stood still in between
    {
        Step(1, seconds);
        run.OnUpdateDuringRun();
    }
    EXPECT_EQ(run.m_grenadesOnStartRun, 1);
    EXPECT_EQ(run.m_grenadesCollectedOnRun, 3);
    EXPECT_THAT(run.m_zombiesKilledOnRun, testing::ElementsAre(1, 2, 2));
    EXPECT_FLOAT_EQ(run.AverageFPS(), 10.0f);
}

TEST_F(Sessions, CountersStartAtNothingAndNeverFallBelow)
{
    TrackingStorage::IncrementInt(TrackingStorage::PurchaseCountKey, 3);
    EXPECT_EQ(TrackingStorage::GetValue(TrackingStorage::PurchaseCountKey, 0), 3);
    TrackingStorage::IncrementInt(TrackingStorage::PurchaseCountKey, -5);
    EXPECT_EQ(TrackingStorage::GetValue(TrackingStorage::PurchaseCountKey, 7), 0);
}

} // namespace
