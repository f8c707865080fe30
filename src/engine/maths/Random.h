#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"

#include <array>
#include <cstdint>

namespace engine
{

/// The game's one random generator. One call is one draw of the source; number, kind and order of draws are part of how
/// the game plays, so tests can put a script in its place.
class Random
{
public:
    struct State
    {
        std::array<uint32_t, 4> words;
        bool operator==(const State&) const = default;
    };

    /// What draws come from when a test scripts them.
    class Source
    {
    public:
        virtual ~Source() = default;
        virtual int Range(int min, int max) = 0;
        virtual float Range(float min, float max) = 0;
        virtual float Value() = 0;
    };

    /// min ≤ r < max; min when both are equal.
    static int Range(int min, int max);
    /// Both ends included.
    static float Range(float min, float max);
    /// 0 to 1, both included.
    static float Value();
    static Vector2 InsideUnitCircle();
    static Vector3 InsideUnitSphere();
    static Vector3 OnUnitSphere();
    static Quaternion Rotation();

    static void Seed(int32_t seed);
    static State GetState();
    static void SetState(const State& state);

    /// A scripted source; null brings the generator back. Returns the one before.
    static Source* SetSource(Source* source);
};

} // namespace engine
