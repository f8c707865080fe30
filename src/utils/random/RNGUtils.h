#pragma once

#include "engine/maths/Random.h"

/// Where every random decision of the game is drawn: from the engine's one generator, so that a seed repeats them all.
/// Each call is one draw.
class RNGUtils
{
public:
    /// min ≤ r < max
    static int Range(int min, int max) { return engine::Random::Range(min, max); }
    /// Both ends included.
    static float Range(float min, float max) { return engine::Random::Range(min, max); }
    /// 0 to 1, both included.
    static float RandomValue() { return engine::Random::Value(); }
    static engine::Vector2 RandomInsideUnitCircle() { return engine::Random::InsideUnitCircle(); }
    /// 0 ≤ r < max
    static int Next(int max) { return Range(0, max); }
};
