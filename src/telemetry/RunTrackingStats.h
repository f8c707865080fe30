#pragma once

#include "engine/events/Event.h"

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

/// What happened in a run. It stays until the next run begins, so that its end can be told.
class RunTrackingStats
{
public:
    /// Listens to runs from now on.
    void Initialise();
    void ResetRunStatistics();
    /// Once in each frame of a run. Those in which the game stands still do not count.
    void OnUpdateDuringRun();

    /// 0 before the first frame.
    float AverageFPS() const;

    int32_t m_grenadesOnStartRun = 0;
    int32_t m_grenadesCollectedOnRun = 0;
    int32_t m_grenadesUsedOnRun = 0;
    int32_t m_cratesAvailableOnRun = 0;
    int32_t m_cratesCollectedOnRun = 0;
    int32_t m_timesWeaponSwappedOnRun = 0;
    std::array<int32_t, 3> m_zombiesKilledOnRun{}; // with the first weapon, with the second, by anything else
    std::pair<float, float> KnifeUsedLocation;     // x and z; zeros while it was not used

private:
    int32_t m_totalFramesInRun = 0;
    float m_totalDeltaTimeInRun = 0.0f; // seconds
    std::vector<engine::Subscription> m_subscriptions;
};
