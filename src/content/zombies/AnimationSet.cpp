/*
 * Draws animation names at random or by index, and can hold back names already drawn until all
 * have had a turn. The record of drawn names is left out of Describe and changes even in const
 * calls.
 */
#include "content/zombies/AnimationSet.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>

namespace
{

// Failed lookups return a reference to this string, so it has to outlive every call.
const std::string None;

}

void AnimationSet::Describe(engine::TypeBuilder<AnimationSet>& type)
{
    type.Field("m_id", &AnimationSet::m_id)
        .Field("m_animations", &AnimationSet::m_animations)
        .Field("m_noRepeats", &AnimationSet::m_noRepeats);
}

const std::string& AnimationSet::Pick(const std::vector<std::string>& names)
{
    // The size is passed as upper bound, so the draw relies on Range leaving that bound out.
    if (!names.empty())
        return names[static_cast<size_t>(RNGUtils::Range(0, static_cast<int>(names.size())))];
    engine::Log::Error("Could not get zombie animation as the list was empty!");
    return None;
}

const std::string& AnimationSet::GetAnimation(int index) const
{
    if (index >= 0 && index < Length())
        return m_animations[static_cast<size_t>(index)];
    engine::Log::Error("Could not get zombie animation as the index was out of bounds!");
    return None;
}

const std::string& AnimationSet::GetAnimation() const
{
    if (!m_noRepeats)
        return Pick(m_animations);
    std::vector<const std::string*> unused;
    for (const std::string& animation : m_animations)
        if (std::ranges::find(m_discardedAnimations, animation) == m_discardedAnimations.end())
            unused.push_back(&animation);
    // With A, B and C, three calls use up the names, the fourth lands here and draws freely, and
    // the next three again give each once.
    if (unused.empty())
    {
        // The first of a new round does not count as used yet.
        m_discardedAnimations.clear();
        return Pick(m_animations);
    }
    const std::string& drawn = *unused[static_cast<size_t>(RNGUtils::Range(0, static_cast<int>(unused.size())))];
    m_discardedAnimations.push_back(drawn);
    return drawn;
}
