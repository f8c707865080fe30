/*
 * Finds the spawn distance factor for the device's current quality, or the highest one over all
 * qualities. Neither lookup heeds m_isEnabled; that is left to the caller.
 */
#include "game/world/PropSpawnDistanceByQuality.h"

#include "engine/types/TypeBuilder.h"
#include "graphics/quality/DeviceQualityManager.h"

#include <algorithm>

using engine::TypeBuilder;

void PropSpawnDistanceByQuality::Describe(TypeBuilder<PropSpawnDistanceByQuality>& type)
{
    type.Field("m_isEnabled", &PropSpawnDistanceByQuality::m_isEnabled)
        .Field("m_spawnDistanceFactorByQuality", &PropSpawnDistanceByQuality::m_spawnDistanceFactorByQuality);
}

float PropSpawnDistanceByQuality::GetCurrentSpawnDistanceFactor() const
{
    const float* factor = m_spawnDistanceFactorByQuality.Find(DeviceQualityManager::CurrentQuality());
    return factor ? *factor : NoFactor;
}

float PropSpawnDistanceByQuality::GetHighestSpawnDistanceFactor() const
{
    // An empty map therefore yields NoFactor, and so does one whose factors all lie below it.
    float highest = NoFactor;
    for (const auto& [quality, factor] : m_spawnDistanceFactorByQuality)
        highest = std::max(highest, factor);
    return highest;
}
