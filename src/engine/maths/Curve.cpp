/*
 * Evaluates a curve through keys sorted by time. Sorting happens in the constructor and AddKey
 * inserts in place, so Evaluate can find the surrounding pair by binary search and blend between
 * them.
 */
#include "engine/maths/Curve.h"

#include "base/Sort.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

bool IsEarlier(const Curve::Key& a, const Curve::Key& b)
{
    return a.time < b.time;
}

} // namespace

Curve::Curve(std::vector<Key> keys) : m_keys(std::move(keys))
{
    // Keys at the same time keep the order they were given in, as AddKey also does.
    base::StableSort(m_keys, IsEarlier);
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue)
{
    // Two keys at one time would divide by zero.
    const float slope = fromTime == toTime ? 0.0f : (toValue - fromValue) / (toTime - fromTime);
    return Curve({{fromTime, fromValue, 0.0f, slope}, {toTime, toValue, slope, 0.0f}});
}

Curve Curve::EaseInOut(float fromTime, float fromValue, float toTime, float toValue)
{
    return Curve({{fromTime, fromValue}, {toTime, toValue}});
}

Curve Curve::Constant(float value)
{
    return Curve({{0.0f, value}});
}

float Curve::Evaluate(float time) const
{
    if (m_keys.empty())
        return 0.0f;
    // The first key later than `time`, so from.time <= time < to.time below and `length` is above
    // zero.
    const auto next = std::upper_bound(m_keys.begin(), m_keys.end(), Key{time}, IsEarlier);
    if (next == m_keys.begin())
        return m_keys.front().value;
    if (next == m_keys.end())
        return m_keys.back().value;

    const Key& from = *(next - 1);
    const Key& to = *next;
    if (std::isinf(from.outTangent) || std::isinf(to.inTangent))
        return from.value;
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float left = 1.0f - t;
    const float fromPart = left * left * (1.0f + 2.0f * t);
    const float toPart = t * t * (3.0f - 2.0f * t);
    // Tangents are in value per unit of time, hence the factor `length`. With flat tangents from 0
    // to 1, t = 0.25 gives 0.0625 * 2.5 = 0.15625.
    return fromPart * from.value + toPart * to.value + t * left * length * (left * from.outTangent - t * to.inTangent);
}

void Curve::AddKey(const Key& key)
{
    m_keys.insert(std::upper_bound(m_keys.begin(), m_keys.end(), key, IsEarlier), key);
}

void Curve::AddKey(float time, float value)
{
    AddKey(Key{time, value});
}

} // namespace engine
