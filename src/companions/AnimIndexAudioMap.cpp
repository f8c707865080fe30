/*
 * Looks up which sound entry belongs to an attack animation's index. The map asks its mappings in
 * list order and falls back to its default entry.
 */
#include "companions/AnimIndexAudioMap.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void AnimIndexAudioMapping::Describe(TypeBuilder<AnimIndexAudioMapping>& type)
{
    type.Field("m_audioStringFormat", &AnimIndexAudioMapping::m_audioStringFormat)
        .Field("m_isIndexed", &AnimIndexAudioMapping::m_isIndexed)
        .Field("m_animIndices", &AnimIndexAudioMapping::m_animIndices);
}

void AnimIndexAudioMap::Describe(TypeBuilder<AnimIndexAudioMap>& type)
{
    type.Field("m_default", &AnimIndexAudioMap::m_default).Field("m_mappings", &AnimIndexAudioMap::m_mappings);
}

bool AnimIndexAudioMapping::HasIndex(int index) const
{
    return std::ranges::find(m_animIndices, index) != m_animIndices.end();
}

// Where two mappings list the same index, the earlier one wins. The result refers to an entry
// inside this map, so it must not outlive the map or a change to its list.
const AnimIndexAudioMapping& AnimIndexAudioMap::GetStringForIndex(int index) const
{
    const auto found = std::ranges::find_if(
        m_mappings, [index](const AnimIndexAudioMapping& mapping) { return mapping.HasIndex(index); });
    return found != m_mappings.end() ? *found : m_default;
}
