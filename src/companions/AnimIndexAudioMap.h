#pragma once

#include "engine/types/Type.h"

#include <string>
#include <vector>

/// The sound of some attack animations.
struct AnimIndexAudioMapping
{
    ENGINE_RECORD(AnimIndexAudioMapping)

    bool Empty() const { return m_audioStringFormat.empty(); }
    bool HasIndex(int index) const;

    std::string m_audioStringFormat; // {0}: the companion's own part of the name
    bool m_isIndexed = false;        // there are variants
    std::vector<int> m_animIndices;
};

/// Which sound goes with which attack animation.
struct AnimIndexAudioMap
{
    ENGINE_RECORD(AnimIndexAudioMap)

    const AnimIndexAudioMapping& GetStringForIndex(int index) const;

    AnimIndexAudioMapping m_default; // for all others
    std::vector<AnimIndexAudioMapping> m_mappings;
};
