/*
 * Draws numbers, points and rotations from one generator shared by the whole program, or from a
 * scripted source while one is set. Only the two Range functions and Value look at the source; the
 * shapes are built from Value, so a script steers them too. State and source are globals without a
 * lock, so calls must not overlap between threads.
 */
#include "engine/maths/Random.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <utility>

namespace engine
{

namespace
{

// Seed 0 gives 0, 1, 1812433254 and so on: the words are never all zero, a state that Next could
// not leave.
Random::State StateFor(uint32_t seed)
{
    Random::State state{};
    for (uint32_t& word : state.words)
    {
        word = seed;
        seed = seed * 1812433253u + 1u;
    }
    return state;
}

Random::State s_state = StateFor(std::random_device()());
Random::Source* s_source = nullptr;

/// Xorshift with 128 bits of state: small to save, and the same on every machine.
uint32_t Next()
{
    auto& [x, y, z, w] = s_state.words;
    const uint32_t t = x ^ (x << 11);
    x = y;
    y = z;
    z = w;
    w = w ^ (w >> 19) ^ t ^ (t >> 8);
    return w;
}

/// 0 to 1, both included.
float NextFraction()
{
    constexpr uint32_t Most = (1u << 23) - 1;
    return static_cast<float>(Next() & Most) / static_cast<float>(Most);
}

} // namespace

int Random::Range(int min, int max)
{
    if (s_source)
        return s_source->Range(min, max);
    // Drawn before the test for equal ends, so that Range(5, 5) uses up one draw as well.
    const uint32_t drawn = Next();
    if (min == max)
        return min;
    // Wrapping arithmetic: the whole range of int is allowed, and a range given backwards runs down from min.
    const uint32_t from = static_cast<uint32_t>(min);
    // Range(3, 7) is 3 + drawn % 4, so 3 to 6; Range(7, 3) is 7 - drawn % 4, so 7 down to 4.
    const uint32_t to = static_cast<uint32_t>(max);
    return static_cast<int>(min < max ? from + drawn % (to - from) : from - drawn % (from - to));
}

float Random::Range(float min, float max)
{
    if (s_source)
        return s_source->Range(min, max);
    const float part = NextFraction();
    return min * (1.0f - part) + max * part;
}

float Random::Value()
{
    return s_source ? s_source->Value() : NextFraction();
}

Vector2 Random::InsideUnitCircle()
{
    const float angle = Value() * 2.0f * Pi;
    // The root spreads points evenly over the area: a draw of 0.25 lands at radius 0.5, which
    // encloses a quarter of the circle.
    return Vector2(base::Cos(angle), base::Sin(angle)) * std::sqrt(Value());
}

Vector3 Random::InsideUnitSphere()
{
    const Vector3 direction = OnUnitSphere();
    return direction * base::Pow(Value(), 1.0f / 3.0f);
}

Vector3 Random::OnUnitSphere()
{
    const float height = Value() * 2.0f - 1.0f;
    const float angle = Value() * 2.0f * Pi;
    const float radius = std::sqrt(std::max(0.0f, 1.0f - height * height));
    return {radius * base::Cos(angle), height, radius * base::Sin(angle)};
}

Quaternion Random::Rotation()
{
    const float part = Value();
    const float first = Value() * 2.0f * Pi;
    const float second = Value() * 2.0f * Pi;
    const float a = std::sqrt(1.0f - part);
    const float b = std::sqrt(part);
    return Quaternion(a * base::Sin(first), a * base::Cos(first), b * base::Sin(second), b * base::Cos(second))
        .Normalised();
}

void Random::Seed(int32_t seed)
{
    s_state = StateFor(static_cast<uint32_t>(seed));
}

Random::State Random::GetState()
{
    return s_state;
}

void Random::SetState(const State& state)
{
    s_state = state;
}

Random::Source* Random::SetSource(Source* source)
{
    // The source is only borrowed: it must outlive its use here, and nothing deletes it.
    return std::exchange(s_source, source);
}

} // namespace engine
