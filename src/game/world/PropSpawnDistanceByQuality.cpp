#include "game/world/PropSpawnDistanceByQuality.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void PropSpawnDistanceByQuality::Describe(TypeBuilder<PropSpawnDistanceByQuality>& type)
{
    type.Field("m_isEnabled", &PropSpawnDistanceByQuality::m_isEnabled)
        .Field("m_spawnDistanceFactorByQuality", &PropSpawnDistanceByQuality::m_spawnDistanceFactorByQuality);
}

float PropSpawnDistanceByQuality::Factor(QualitySetting quality) const
{
    const float* factor = m_spawnDistanceFactorByQuality.Find(quality);
    return factor ? *factor : -1.0f;
}

float PropSpawnDistanceByQuality::HighestFactor() const
{
    float highest = -1.0f;
    for (const auto& [quality, factor] : m_spawnDistanceFactorByQuality)
        highest = std::max(highest, factor);
    return highest;
}
