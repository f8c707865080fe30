#pragma once

#include "engine/maths/Vector.h"

#include <span>
#include <vector>

namespace engine
{

/// Where something was lately, from where it is now back to the oldest place.
class Trail
{
public:
    /// `time` counts on in seconds; places older than `lifetime` fall away.
    void Advance(const Vector3& place, float time, float lifetime);
    void Clear();
    std::span<const Vector3> Places() const { return m_places; }

private:
    std::vector<Vector3> m_places;
    std::vector<float> m_times; // when it was there
};

} // namespace engine
