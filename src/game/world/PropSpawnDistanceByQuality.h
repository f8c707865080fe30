#pragma once

#include "base/OrderedMap.h"
#include "engine/types/Type.h"
#include "graphics/quality/QualitySetting.h"

/// On weaker devices, things appear later. Factors of 0 and below change nothing.
struct PropSpawnDistanceByQuality
{
    ENGINE_RECORD(PropSpawnDistanceByQuality)

    static constexpr float NoFactor = -1.0f;

    /// For this device, whether enabled or not.
    float GetCurrentSpawnDistanceFactor() const;
    /// Of all qualities.
    float GetHighestSpawnDistanceFactor() const;

    bool m_isEnabled = false;
    base::OrderedMap<QualitySetting, float> m_spawnDistanceFactorByQuality; // those left out have none
};
