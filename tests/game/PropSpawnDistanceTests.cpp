#include "game/world/PendingPropData.h"
#include "game/world/PropSpawnDistanceSettings.h"

#include <gtest/gtest.h>

namespace
{

TEST(PropSpawnDistance, KindsWithAnEntryOfTheirOwnIgnoreTheUsualFactor)
{
    PropSpawnDistanceSettings settings;
    settings.m_basePropSpawnDistanceByQuality.m_spawnDistanceFactorByQuality.Add(QualitySetting::Low, 0.5f);
    const engine::Type& zones = PendingZombieZoneData::StaticType();
    EXPECT_EQ(settings.GetSpawnDistanceFactorForType(zones, QualitySetting::Low), 1.0f);
    EXPECT_EQ(settings.GetHighestSpawnDistanceFactorForType(zones), -1.0f);
    settings.m_propTypeToDistanceByQualityMap.Clear();
    EXPECT_EQ(settings.GetSpawnDistanceFactorForType(zones, QualitySetting::Low), 0.5f);
    EXPECT_EQ(settings.GetSpawnDistanceFactorForType(zones, QualitySetting::High), 1.0f);
}

} // namespace
