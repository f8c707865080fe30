#pragma once

#include "base/OrderedMap.h"
#include "engine/types/Type.h"
#include "graphics/QualitySetting.h"

/// On weaker devices, things appear later. Factors of 0 and below change nothing.
struct PropSpawnDistanceByQuality
{
    ENGINE_RECORD(PropSpawnDistanceByQuality)

    /// −1 where there is none.
    float Factor(QualitySetting quality) const;
    /// Of all qualities.
    float HighestFactor() const;

    bool m_isEnabled = false;
    base::OrderedMap<QualitySetting, float> m_spawnDistanceFactorByQuality;
};
