#pragma once

#include "base/OrderedMap.h"
#include "game/world/PropSpawnDistanceByQuality.h"

#include <string>

/// How much later things appear on weaker devices: in general, and for single kinds of things.
struct PropSpawnDistanceSettings
{
    ENGINE_RECORD(PropSpawnDistanceSettings)

    /// Every kind begins with an entry of its own, which has no factors.
    PropSpawnDistanceSettings();

    /// The general one for this device, which may be none.
    float CurrentPropSpawnDistanceFactor() const;
    /// For a kind of PendingPropData. 1 where its own entry has none for this device.
    float GetCurrentSpawnDistanceFactorForType(const engine::Type& kind) const;
    float GetHighestSpawnDistanceFactorForType(const engine::Type& kind) const;

    bool m_isEnabled = false; // these two are notes for those who lay out levels
    float m_spawnDistanceOverride = 0.0f;
    PropSpawnDistanceByQuality m_basePropSpawnDistanceByQuality;
    base::OrderedMap<std::string, PropSpawnDistanceByQuality> m_propTypeToDistanceByQualityMap; // by its type's name

private:
    const PropSpawnDistanceByQuality& EntryFor(const engine::Type& kind) const;
};
