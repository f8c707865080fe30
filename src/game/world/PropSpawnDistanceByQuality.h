#pragma once

#include "base/OrderedMap.h"
#include "engine/types/Type.h"
#include "graphics/QualitySetting.h"

/// On weaker devices, things appear later. Factors below 0 change nothing.
struct PropSpawnDistanceByQuality
{
    ENGINE_RECORD(PropSpawnDistanceByQuality)

    bool m_isEnabled = false;
    base::OrderedMap<QualitySetting, float> m_spawnDistanceFactorByQuality;
};
