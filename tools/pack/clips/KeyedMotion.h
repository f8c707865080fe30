#pragma once

#include "engine/animation/ClipData.h"

#include <cstddef>
#include <vector>

namespace pack
{

/// Passes smoothly through keys, and never swings past them: what is held stays still. Two keys a thousandth of a
/// second apart are a cut, with nothing between them.
class KeyedMotion
{
public:
    using Key = engine::ClipData::Key<engine::Vector3>;

    KeyedMotion(std::vector<Key> keys, float length, bool loops);
    engine::Vector3 operator()(float time) const;

private:
    Key At(std::ptrdiff_t index) const;

    std::vector<Key> m_keys; // by time
    float m_length;          // of the clip
    bool m_loops;
};

} // namespace pack
