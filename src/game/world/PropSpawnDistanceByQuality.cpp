#include "game/world/PropSpawnDistanceByQuality.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void PropSpawnDistanceByQuality::Describe(TypeBuilder<PropSpawnDistanceByQuality>& type)
{
    type.Field("m_isEnabled", &PropSpawnDistanceByQuality::m_isEnabled)
        .Field("m_spawnDistanceFactorByQuality", &PropSpawnDistanceByQuality::m_spawnDistanceFactorByQuality);
}
