/*
 * Scalar helpers for blending, wrapping, angles, damping and noise. The angle functions rest on
 * DeltaAngle, which rests on Repeat, and hand the shortest turn to their plain counterparts.
 * Scalar damping runs through the vector version, whose only state is the velocity the caller
 * keeps between calls. The noise hashes grid corners instead of reading a table, so it needs no
 * setup.
 */
#include "engine/maths/Numbers.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine
{

bool Approximately(float a, float b)
{
    // The second limit matters near zero, where a millionth of the larger value would be too small
    // to pass anything.
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8.0f * SmallestFloat);
}

float InverseLerp(float a, float b, float value)
{
    // Also works with a above b: from 10 to 0, the value 8 gives 0.2.
    return a == b ? 0.0f : Clamp01((value - a) / (b - a));
}

float MoveTowards(float from, float to, float furthest)
{
    // Returning `to` itself ends the movement exactly, without stepping over it.
    if (std::abs(to - from) <= furthest)
        return to;
    return to > from ? from + furthest : from - furthest;
}

float Repeat(float value, float length)
{
    // floor rounds down for negative values too: -30 in 360 becomes -30 + 360 = 330.
    const float result = value - std::floor(value / length) * length;
    return result >= 0.0f && result < length ? result : 0.0f; // rounding may reach either end
}

float PingPong(float value, float length)
{
    // A triangle wave of period 2 * length: for length 3, the value 4 gives 3 - |4 - 3| = 2.
    return length - std::abs(Repeat(value, length * 2.0f) - length);
}

float DeltaAngle(float from, float to)
{
    // From 350 to 10 is -340, which wraps to 20; from 10 to 350 it is 340, which becomes -20.
    // Exactly half a turn stays 180.
    const float delta = Repeat(to - from, 360.0f);
    return delta > 180.0f ? delta - 360.0f : delta;
}

float LerpAngle(float a, float b, float t)
{
    // The result isn't wrapped: halfway from 350 to 10 is 360.
    return a + DeltaAngle(a, b) * Clamp01(t);
}

float MoveTowardsAngle(float from, float to, float furthest)
{
    const float delta = DeltaAngle(from, to);
    return std::abs(delta) < furthest ? to : MoveTowards(from, from + delta, furthest);
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float maximumSpeed, float deltaTime)
{
    // One path for numbers and vectors; the sides of the vector stay at rest.
    Vector3 velocityAlongX(velocity, 0.0f, 0.0f);
    const Vector3 result = SmoothDamp(Vector3(current, 0.0f, 0.0f), Vector3(target, 0.0f, 0.0f), velocityAlongX,
                                      smoothTime, maximumSpeed, deltaTime);
    velocity = velocityAlongX.x;
    return result.x;
}

float SmoothDampAngle(float current, float target, float& velocity, float smoothTime, float maximumSpeed,
                      float deltaTime)
{
    // The target is restated next to `current`, so the spring takes the short way round.
    return SmoothDamp(current, current + DeltaAngle(current, target), velocity, smoothTime, maximumSpeed, deltaTime);
}

Vector3 SmoothDamp(const Vector3& current, const Vector3& target, Vector3& velocity, float smoothTime,
                   float maximumSpeed, float deltaTime)
{
    if (deltaTime <= 0.0f)
        return current;
    // Keeps `omega` finite when the smoothing time is zero or negative.
    const float time = std::max(0.0001f, smoothTime);
    const float omega = 2.0f / time;
    const float x = omega * deltaTime;
    // Approximates e^-x, and stays between 0 and 1 for a step of any length.
    const float decay = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);

    // Limiting the distance that pulls limits the speed. Below, `current - change` is then the
    // nearer target that this step heads for.
    const Vector3 change = ClampLength(current - target, maximumSpeed * time);
    const Vector3 step = (velocity + change * omega) * deltaTime;
    const Vector3 result = current - change + (change + step) * decay;
    velocity = (velocity - step * omega) * decay;
    // Positive when the way still to go and the way beyond the target point the same way. Stopping
    // there with no velocity prevents swinging back.
    if (Dot(target - current, result - target) > 0.0f) // past the target
    {
        velocity = {};
        return target;
    }
    return result;
}

namespace
{

/// A well mixed number for a corner of the noise grid.
uint32_t Hash(int32_t x, int32_t y)
{
    // Unsigned, so that overflow wraps by definition.
    uint32_t h = static_cast<uint32_t>(x) * 0x9E3779B1u ^ static_cast<uint32_t>(y) * 0x85EBCA77u;
    h = (h ^ (h >> 15)) * 0x2C1B3C6Du;
    h = (h ^ (h >> 12)) * 0x297A2D39u;
    return h ^ (h >> 15);
}

/// The slope at a grid corner, one of eight directions, times the way from there.
float Slope(int32_t x, int32_t y, float dx, float dy)
{
    constexpr float Diagonal = 0.70710678f;
    constexpr Vector2 Directions[] = {{1, 0},
                                      {-1, 0},
                                      {0, 1},
                                      {0, -1},
                                      {Diagonal, Diagonal},
                                      {-Diagonal, Diagonal},
                                      {Diagonal, -Diagonal},
                                      {-Diagonal, -Diagonal}};
    return Dot(Directions[Hash(x, y) & 7u], Vector2(dx, dy));
}

// Runs from 0 to 1 with no slope at either end, so neighbouring cells join without a visible
// crease.
float Fade(float t)
{
    return t * t * t * (t * (t * 6.0f - 15.0f) + 10.0f);
}

/// Far outside, the grid is finer than the steps of a float, and an int would overflow.
int32_t Cell(float floored)
{
    // The clamp makes the conversion to 64 bits defined, and the mask keeps the low 31 bits: -1
    // becomes 0x7FFFFFFF, and the next cell is 0.
    return static_cast<int32_t>(static_cast<int64_t>(std::clamp(floored, -1e15f, 1e15f)) & 0x7FFFFFFF);
}

} // namespace

float PerlinNoise(float x, float y)
{
    const float left = std::floor(x);
    const float bottom = std::floor(y);
    const float dx = x - left;
    const float dy = y - bottom;
    const int32_t cellX = Cell(left);
    const int32_t cellY = Cell(bottom);
    // Goes through Cell again because cellX + 1 could overflow at 0x7FFFFFFF.
    const int32_t nextX = Cell(left + 1.0f);
    const int32_t nextY = Cell(bottom + 1.0f);

    const float u = Fade(dx);
    const float below = LerpUnclamped(Slope(cellX, cellY, dx, dy), Slope(nextX, cellY, dx - 1, dy), u);
    const float above = LerpUnclamped(Slope(cellX, nextY, dx, dy - 1), Slope(nextX, nextY, dx - 1, dy - 1), u);
    constexpr float LargestSlopeSum = 0.70710678f;
    // Moves the signed sum around 0.5. At whole coordinates all the weight is on a corner with no
    // distance from it, so the result there is 0.5.
    return Clamp01(0.5f + LerpUnclamped(below, above, Fade(dy)) / (2.0f * LargestSlopeSum));
}

} // namespace engine
