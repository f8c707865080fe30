#pragma once

#include "engine/maths/Vector.h"

namespace engine
{

inline constexpr float Pi = 3.14159274f;
inline constexpr float DegreesToRadians = Pi / 180.0f;
inline constexpr float RadiansToDegrees = 180.0f / Pi;
inline constexpr float SmallestFloat = 1.401298464e-45f;

/// Equal within a millionth of the larger, or 8 times the smallest float.
bool Approximately(float a, float b);

constexpr float Clamp01(float value)
{
    return value < 0.0f ? 0.0f : value > 1.0f ? 1.0f : value;
}
constexpr float Lerp(float a, float b, float t)
{
    return a + (b - a) * Clamp01(t);
}
constexpr float LerpUnclamped(float a, float b, float t)
{
    return a + (b - a) * t;
}
/// Where `value` lies between a and b, held within 0 and 1; 0 when both are equal.
float InverseLerp(float a, float b, float value);
float MoveTowards(float from, float to, float furthest);
/// `value` brought into [0, length).
float Repeat(float value, float length);
float PingPong(float value, float length);
/// The shortest way between two angles in degrees, −180 to 180.
float DeltaAngle(float from, float to);
float LerpAngle(float a, float b, float t);
float MoveTowardsAngle(float from, float to, float furthest);

/// A critically damped spring without overshoot. While no time passes it returns the current value.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float maximumSpeed, float deltaTime);
float SmoothDampAngle(float current, float target, float& velocity, float smoothTime, float maximumSpeed,
                      float deltaTime);
Vector3 SmoothDamp(const Vector3& current, const Vector3& target, Vector3& velocity, float smoothTime,
                   float maximumSpeed, float deltaTime);

/// Smooth noise in [0, 1], the same for the same point.
float PerlinNoise(float x, float y);

} // namespace engine
