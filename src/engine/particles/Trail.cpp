#include "engine/particles/Trail.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr float LeastStep = 0.05f; // metres between two places that are kept

} // namespace

void Trail::Advance(const Vector3& place, float time, float lifetime)
{
    // The newest place goes along until it has left the one before it behind.
    if (m_places.size() < 2 || Distance(m_places[0], m_places[1]) >= LeastStep)
    {
        m_places.insert(m_places.begin(), place);
        m_times.insert(m_times.begin(), time);
    }
    m_places[0] = place;
    m_times[0] = time;
    const auto old = std::ranges::find_if(m_times, [&](float then) { return time - then > lifetime; });
    m_places.resize(static_cast<size_t>(old - m_times.begin()));
    m_times.erase(old, m_times.end());
}

void Trail::Clear()
{
    m_places.clear();
    m_times.clear();
}

} // namespace engine
