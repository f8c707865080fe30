/*
 * Keeps one set of clock values for the whole program and answers questions about time from it.
 * Advance moves the values on by one frame, and the getters read them in between. Reset picks
 * between two modes: in one, real time is measured on the steady clock at each call, in the other
 * it is the sum of the steps, so it moves only when Advance is called.
 */
#include "engine/time/Time.h"

#include "base/Errors.h"
#include "engine/time/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>

namespace engine
{

namespace
{

bool g_realClock = false;
double g_deviceStart = 0.0;

double SteadySeconds()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace

Clock::Values& Clock::State()
{
    static Values values;
    return values;
}

void Clock::Reset(bool realClock)
{
    // This also puts the scale, the step lengths and the target frame rate back to their defaults,
    // as they live in the same values.
    State() = Values();
    // With the device's clock, utc stays at its default, which UtcNow takes as the sign to ask the
    // device.
    if (!realClock)
        State().utc = base::DateTime::UtcNow();
    g_realClock = realClock;
    g_deviceStart = SteadySeconds();
}

double Clock::DeviceSeconds()
{
    return SteadySeconds() - g_deviceStart;
}

bool Clock::UsesDevice()
{
    return g_realClock;
}

void Clock::Advance(float seconds)
{
    Values& state = State();
    ++state.frame;
    state.unscaledDelta = seconds;
    // The cap comes before the scale: with a longest frame of 1/3 and a scale of 2, a frame of 1 s
    // gives a delta of about 0.67, while unscaled time takes the full second.
    state.delta = std::min(seconds, state.longestFrame) * state.scale;
    state.game += state.delta;
    state.unscaled += seconds;
    state.real = g_realClock ? DeviceSeconds() : state.real + seconds;
}

float Time::Delta()
{
    const Clock::Values& state = Clock::State();
    return state.inPhysicsStep ? state.physicsStep : state.delta;
}

float Time::UnscaledDelta()
{
    const Clock::Values& state = Clock::State();
    return state.inPhysicsStep ? state.physicsStep : state.unscaledDelta;
}

float Time::Game()
{
    return static_cast<float>(Clock::State().game);
}

float Time::Level()
{
    return static_cast<float>(Clock::State().game - Clock::State().levelStart);
}

float Time::UnscaledGame()
{
    return static_cast<float>(Clock::State().unscaled);
}

double Time::Real()
{
    return Clock::UsesDevice() ? Clock::DeviceSeconds() : Clock::State().real;
}

int Time::Frame()
{
    return Clock::State().frame;
}

base::DateTime Time::UtcNow()
{
    // The device's own clock may be set while the game runs; a scripted one moves with the steps.
    if (Clock::UsesDevice() && Clock::State().utc == base::DateTime())
        return base::DateTime::UtcNow();
    // utc holds the date at real time zero, so the seconds since then are added as ticks.
    return Clock::State().utc + base::TimeSpan(std::llround(Real() * base::TimeSpan::TicksPerSecond));
}

base::DateTime Time::Now()
{
    return UtcNow().ToLocalTime();
}

void Time::SetUtcNow(base::DateTime now)
{
    // Takes off the real time gone by, which UtcNow adds again: set to 12:00:00 at 10 s, utc holds
    // 11:59:50, and 5 s later the answer is 12:00:05.
    Clock::State().utc =
        now.WithKind(base::DateTimeKind::Utc) - base::TimeSpan(std::llround(Real() * base::TimeSpan::TicksPerSecond));
}

float Time::Scale()
{
    return Clock::State().scale;
}

void Time::SetScale(float scale)
{
    // The negated comparison refuses NaN too, which `scale < 0` would let through.
    if (!(scale >= 0.0f))
        throw base::OutOfRangeError("The time scale cannot be negative.");
    Clock::State().scale = scale;
}

float Time::PhysicsStep()
{
    return Clock::State().physicsStep;
}

void Time::SetPhysicsStep(float seconds)
{
    Clock::State().physicsStep = std::max(seconds, 0.0001f);
}

void Time::SetLongestFrame(float seconds)
{
    Clock::State().longestFrame = std::max(seconds, 0.0001f);
}

float Time::LongestParticleStep()
{
    return Clock::State().longestParticleStep;
}

void Time::SetLongestParticleStep(float seconds)
{
    Clock::State().longestParticleStep = std::max(seconds, 0.0001f);
}

int Time::TargetFrameRate()
{
    return Clock::State().targetFrameRate;
}

void Time::SetTargetFrameRate(int framesPerSecond)
{
    Clock::State().targetFrameRate = framesPerSecond;
}

} // namespace engine
