/*
 * Blends keys into a smooth curve, each axis on its own. A call finds the two keys around the time
 * and asks At for these and one more on either side, from which SmoothPiece takes its slopes. At
 * makes up the keys beyond the ends, so the call needs no special case there. The keys must be
 * sorted by time, and there must be at least one.
 */
#include "pack/clips/KeyedMotion.h"

#include <algorithm>
#include <array>

namespace pack
{

using engine::Vector3;

namespace
{

constexpr float SecondsOfCut = 0.0015f;

/// A cubic piece that never leaves the range of its two ends, so that a held pose stays still.
float SmoothPiece(float before, float from, float to, float after, const std::array<float, 4>& times, float time)
{
    const auto slope = [](float a, float b, float c, float ab, float bc) {
        if (ab <= 0 || bc <= 0) // a loop with a key at either end
            return 0.0f;
        const float first = (b - a) / ab;
        const float second = (c - b) / bc;
        // Flat at a peak or beside a held value. Otherwise the harmonic mean, which stays below
        // twice the gentler slope and so cannot overshoot: 1 and 3 give 1.5.
        return first * second <= 0 ? 0.0f : 2 * first * second / (first + second);
    };
    const float length = times[2] - times[1];
    const float start = slope(before, from, to, times[1] - times[0], length) * length;
    const float end = slope(from, to, after, length, times[3] - times[2]) * length;
    const float t = (time - times[1]) / length;
    const float rest = 1 - t;
    return rest * rest * (1 + 2 * t) * from + t * t * (3 - 2 * t) * to + t * rest * (rest * start - t * end);
}

} // namespace

KeyedMotion::KeyedMotion(std::vector<Key> keys, float length, bool loops)
    : m_keys(std::move(keys)), m_length(length), m_loops(loops)
{}

Vector3 KeyedMotion::operator()(float time) const
{
    const auto next =
        std::upper_bound(m_keys.begin(), m_keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    const auto index = next - m_keys.begin();
    const Key piece[] = {At(index - 2), At(index - 1), At(index), At(index + 1)};
    // Also keeps SmoothPiece from dividing by zero where a loop's last key and its first one, a
    // round later, share a time.
    if (piece[2].time - piece[1].time < SecondsOfCut)
        return piece[1].value;
    const std::array<float, 4> times = {piece[0].time, piece[1].time, piece[2].time, piece[3].time};
    const auto axis = [&](float Vector3::* v) {
        return SmoothPiece(piece[0].value.*v, piece[1].value.*v, piece[2].value.*v, piece[3].value.*v, times, time);
    };
    return {axis(&Vector3::x), axis(&Vector3::y), axis(&Vector3::z)};
}

/// Beyond the ends, a loop goes round; other clips hold still.
KeyedMotion::Key KeyedMotion::At(std::ptrdiff_t index) const
{
    const auto count = static_cast<std::ptrdiff_t>(m_keys.size());
    if (index >= 0 && index < count)
        return m_keys[static_cast<size_t>(index)];
    if (!m_loops)
    {
        Key held = index < 0 ? m_keys.front() : m_keys.back();
        held.time += static_cast<float>(index < 0 ? index : index - count + 1);
        return held;
    }
    // Division rounds towards zero, so negative indices are shifted first: with 3 keys, -1 gives
    // round -1 and key 2.
    const std::ptrdiff_t rounds = (index < 0 ? index - count + 1 : index) / count;
    Key key = m_keys[static_cast<size_t>(index - rounds * count)];
    key.time += static_cast<float>(rounds) * m_length;
    return key;
}

} // namespace pack
