#pragma once

#include <vector>

namespace engine
{

/// A value over time: cubic pieces between keys, held at both ends. A curve without keys counts as none given.
class Curve
{
public:
    struct Key
    {
        float time = 0.0f;
        float value = 0.0f;
        float inTangent = 0.0f; // infinite: the value steps at this key
        float outTangent = 0.0f;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);
    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
    static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue);
    static Curve Constant(float value);

    float Evaluate(float time) const; // 0 without keys
    bool HasKeys() const { return !m_keys.empty(); }
    int KeyCount() const { return static_cast<int>(m_keys.size()); }
    const std::vector<Key>& Keys() const { return m_keys; }
    float Duration() const { return m_keys.empty() ? 0.0f : m_keys.back().time; }
    void AddKey(const Key& key);
    void AddKey(float time, float value);

private:
    std::vector<Key> m_keys; // by time
};

} // namespace engine
