#pragma once

#include "engine/maths/Vector.h"
#include "engine/sound/SoundSamples.h"

#include <memory>
#include <optional>

namespace engine
{

/// Whose ears hear the sounds that have a place in the world.
struct ListenerPlace
{
    Vector3 position;
    Vector3 velocity; // metres per second
    Vector3 forward = Vector3::Forward();
    Vector3 up = Vector3::Up();
};

/// How one voice sounds at the moment. Distance is already in the gain.
struct SoundVoiceState
{
    struct Place
    {
        Vector3 position;
        Vector3 velocity; // metres per second
        float radius;     // metres: within it, the sound comes from all around
    };

    float gain = 1.0f;
    float pitch = 1.0f;
    float treble = 1.0f;        // factor of the high frequencies: less sounds farther away
    std::optional<Place> place; // none: the same everywhere
    bool echoes = true;
};

/// What makes voices audible. What plays, and how far it is, is known without it: a device can be lost at any moment
/// and another one take over in the middle of a sound. This one is silent and keeps time by the length of the frames.
class SoundDevice
{
public:
    using Voice = int;

    virtual ~SoundDevice() = default;

    /// How many seconds of sound have passed since the last call, in which the frames took `frameSeconds`.
    virtual float Advance(float frameSeconds) { return frameSeconds; }
    virtual bool Lost() const { return false; }
    virtual void SetListener(const ListenerPlace&) {}
    /// How loud the walls answer, as a factor.
    virtual void SetEcho(float) {}
    virtual void SetSuspended(bool) {}

    /// Begins `offset` seconds into the samples; none when the device has no voice left.
    virtual std::optional<Voice> Start(const std::shared_ptr<const SoundSamples>&, bool /*loop*/, double /*offset*/,
                                       const SoundVoiceState&)
    {
        return std::nullopt;
    }
    virtual void Change(Voice, const SoundVoiceState&) {}
    virtual void Stop(Voice) {}
    /// The voice is at its end: the device lets it ring out and takes it back by itself.
    virtual void Release(Voice) {}
};

} // namespace engine
