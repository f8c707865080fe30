#pragma once

#include "base/DateTime.h"

namespace engine
{

/// The game's clocks, in seconds.
class Time
{
public:
    /// The length of this frame, scaled; inside a physics step the length of that step.
    static float Delta();
    static float UnscaledDelta();
    /// Scaled time since start, and since the last load that replaced all scenes.
    static float Game();
    static float Level();
    static float UnscaledGame();
    /// Real time since start, never scaled or paused.
    static double Real();
    static int Frame();

    static base::DateTime UtcNow();
    static base::DateTime Now();

    static float Scale();
    static void SetScale(float scale); // 0 stands still; negative is an error
    static float PhysicsStep();        // default 0.06
    static void SetPhysicsStep(float seconds);
    static void SetLongestFrame(float seconds); // default 1/3: what is longer is taken as this
    static float LongestParticleStep();         // default 0.03
    static void SetLongestParticleStep(float seconds);
    static int TargetFrameRate(); // −1: as the device likes
    static void SetTargetFrameRate(int framesPerSecond);

    /// Tests put the date-time clock where they need it; it then moves with the steps of the engine.
    static void SetUtcNow(base::DateTime now);
};

} // namespace engine
