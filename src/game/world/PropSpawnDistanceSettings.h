#pragma once

#include "base/OrderedMap.h"
#include "game/world/PropSpawnDistanceByQuality.h"

#include <string>

/// How much later things appear on weaker devices: in general, and for single kinds of things.
struct PropSpawnDistanceSettings
{
    ENGINE_RECORD(PropSpawnDistanceSettings)

    /// For a kind of PendingPropData. 1 where its own entry has none for this quality.
    float FactorForType(const engine::Type& kind, QualitySetting quality) const;
    float HighestFactorForType(const engine::Type& kind) const;

    PropSpawnDistanceByQuality m_basePropSpawnDistanceByQuality;
    base::OrderedMap<std::string, PropSpawnDistanceByQuality> m_propTypeToDistanceByQualityMap; // by its type's name
};
