#include "game/world/PropSpawnDistanceSettings.h"

#include "engine/types/TypeBuilder.h"

void PropSpawnDistanceSettings::Describe(engine::TypeBuilder<PropSpawnDistanceSettings>& type)
{
    type.Field("m_basePropSpawnDistanceByQuality", &PropSpawnDistanceSettings::m_basePropSpawnDistanceByQuality)
        .Field("m_propTypeToDistanceByQualityMap", &PropSpawnDistanceSettings::m_propTypeToDistanceByQualityMap);
}

float PropSpawnDistanceSettings::FactorForType(const engine::Type& kind, QualitySetting quality) const
{
    const PropSpawnDistanceByQuality* own = m_propTypeToDistanceByQualityMap.Find(kind.Name());
    const float factor = (own ? *own : m_basePropSpawnDistanceByQuality).Factor(quality);
    return factor > 0.0f ? factor : 1.0f;
}

float PropSpawnDistanceSettings::HighestFactorForType(const engine::Type& kind) const
{
    const PropSpawnDistanceByQuality* own = m_propTypeToDistanceByQualityMap.Find(kind.Name());
    return (own ? *own : m_basePropSpawnDistanceByQuality).HighestFactor();
}
