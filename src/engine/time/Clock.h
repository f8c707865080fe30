#pragma once

#include "base/DateTime.h"

namespace engine
{

/// What the clocks of `Time` read. The frame loop moves them.
class Clock
{
public:
    struct Values
    {
        double game = 0.0;       // scaled
        double unscaled = 0.0;   // the same frames, unscaled
        double real = 0.0;       // steps of the scripted clock, or the device's clock since start
        double levelStart = 0.0; // game time of the last load that replaced all scenes
        double physics = 0.0;    // game time up to which physics has run
        float delta = 0.0f;
        float unscaledDelta = 0.0f;
        int frame = 0;
        bool inPhysicsStep = false;
        float scale = 1.0f;
        float physicsStep = 0.06f;
        float longestFrame = 1.0f / 3.0f;
        float longestParticleStep = 0.03f;
        int targetFrameRate = -1;
        base::DateTime utc; // when `real` was 0; unset: ask the device
    };
    static Values& State();

    static void Reset(bool realClock);
    static void Advance(float seconds);
    static double DeviceSeconds();
    static bool UsesDevice();
};

} // namespace engine
