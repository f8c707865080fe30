/*
 * Looks up spawn distance factors, first from the usual table alone and then for a kind of prop
 * that has an entry of its own until the map is cleared.
 */
#include "game/world/PendingPropData.h"
#include "game/world/PropSpawnDistanceSettings.h"
#include "graphics/quality/DeviceQualityManager.h"

#include <gtest/gtest.h>

namespace
{

TEST(PropSpawnDistance, KindsWithAnEntryOfTheirOwnIgnoreTheUsualFactor)
{
    PropSpawnDistanceSettings settings;
    auto& usual = settings.m_basePropSpawnDistanceByQuality.m_spawnDistanceFactorByQuality;
    usual.Add(QualitySetting::None, 2.0f);
    // An entry for None does not stand in for the current quality.
    EXPECT_EQ(settings.CurrentPropSpawnDistanceFactor(), PropSpawnDistanceByQuality::NoFactor);
    usual.Add(DeviceQualityManager::CurrentQuality(), 0.5f);
    const engine::Type& zones = PendingZombieZoneData::StaticType();
    EXPECT_EQ(settings.GetCurrentSpawnDistanceFactorForType(zones), 1.0f);
    EXPECT_EQ(settings.GetHighestSpawnDistanceFactorForType(zones), -1.0f);
    settings.m_propTypeToDistanceByQualityMap.Clear();
    EXPECT_EQ(settings.GetCurrentSpawnDistanceFactorForType(zones), 0.5f);
    // The answer is the larger of the two usual entries, 2 and 0.5.
    EXPECT_EQ(settings.GetHighestSpawnDistanceFactorForType(zones), 2.0f);
}

} // namespace
