/*
 * Samples key lists for moves, turns and sizes through one shared template, which keeps its work
 * out of the header.
 */
#include "engine/animation/ClipData.h"

#include <algorithm>

namespace engine
{

namespace
{

template <typename T>
T SampleKeys(const std::vector<ClipData::Key<T>>& keys, float time)
{
    // Finds the first key later than time, so next->time - last->time cannot be 0, even with two
    // keys at one time. Keys at 1 and 3 sampled at 1.5 give a share of 0.25.
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float t, const ClipData::Key<T>& key) { return t < key.time; });
    if (next == keys.begin())
        return keys.front().value;
    if (next == keys.end())
        return keys.back().value;
    const auto last = next - 1;
    return Lerp(last->value, next->value, (time - last->time) / (next->time - last->time));
}

} // namespace

Vector3 ClipData::Sample(const std::vector<Key<Vector3>>& keys, float time)
{
    return SampleKeys(keys, time);
}

Quaternion ClipData::Sample(const std::vector<Key<Quaternion>>& keys, float time)
{
    return SampleKeys(keys, time);
}

} // namespace engine
