/*
 * Counts what happens in a run by listening to game events, and measures its frame rate.
 * Initialise subscribes once, ResetRunStatistics clears the counts for a new run, and
 * OnUpdateDuringRun adds each frame.
 */
#include "telemetry/RunTrackingStats.h"

#include "engine/time/Time.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "profile/PlayerStats.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/crates/WeaponCrateSpawnZone.h"
#include "weapons/projectiles/GrenadeAttack.h"

#include <cstddef>

void RunTrackingStats::Initialise()
{
    // The handlers hold references into this object, so it must stay where it is while they are
    // subscribed. A second Initialise would count everything twice.
    const auto count = [this](auto& event, int32_t& counter) {
        m_subscriptions.push_back(event.Add([&counter](auto&&...) { ++counter; }));
    };
    // Crates from spawn zones and from the manager go into the same total.
    count(WeaponCrateSpawnZone::WeaponCrateSpawned, m_cratesAvailableOnRun);
    count(WeaponCrateManager::WeaponCrateSpawned, m_cratesAvailableOnRun);
    count(WeaponCrateManager::WeaponCrateCollected, m_cratesCollectedOnRun);
    count(GrenadeAttack::GrenadeUsed, m_grenadesUsedOnRun);
    count(PlayerAttack::WeaponSwapped, m_timesWeaponSwappedOnRun);
    m_subscriptions.push_back(
        WeaponCrateManager::GrenadeCollected.Add([this](int number) { m_grenadesCollectedOnRun += number; }));
    // Slots 0 and 1 keep their own count; any other number, such as -1, lands in the third.
    m_subscriptions.push_back(PlayerStats::ZombieKilled.Add(
        [this](int slot) { ++m_zombiesKilledOnRun[slot == 0 || slot == 1 ? static_cast<size_t>(slot) : 2]; }));
    m_subscriptions.push_back(
        PlayerLastChance::OnKnifeUsedLocation.Add([this](float x, float z) { KnifeUsedLocation = {x, z}; }));
}

void RunTrackingStats::ResetRunStatistics()
{
    m_grenadesOnStartRun = 1;
    m_grenadesCollectedOnRun = 0;
    m_grenadesUsedOnRun = 0;
    m_cratesAvailableOnRun = 0;
    m_cratesCollectedOnRun = 0;
    m_timesWeaponSwappedOnRun = 0;
    m_zombiesKilledOnRun = {};
    KnifeUsedLocation = {};
    m_totalFramesInRun = 0;
    m_totalDeltaTimeInRun = 0.0f;
}

void RunTrackingStats::OnUpdateDuringRun()
{
    const float seconds = engine::Time::Delta();
    if (seconds == 0.0f)
        return;
    ++m_totalFramesInRun;
    m_totalDeltaTimeInRun += seconds;
}

float RunTrackingStats::AverageFPS() const
{
    // Frames over total time, not the mean of single rates: 120 frames in 2 seconds give 60.
    return m_totalFramesInRun > 0 ? static_cast<float>(m_totalFramesInRun) / m_totalDeltaTimeInRun : 0.0f;
}
