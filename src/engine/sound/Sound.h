#pragma once

#include "engine/sound/SoundSystem.h"

#include <string_view>

namespace engine
{

class SceneObject;

/// How the game makes itself heard: it names events, and content decides what they sound like. A sound on an object
/// follows it; without one it is the same everywhere.
class Sound
{
public:
    /// False for a name without content, and then nothing happens.
    static bool Post(std::string_view name, SoundAction action, const SceneObject* object = nullptr,
                     SoundValue value = {});
    /// True from the frame of playing until the last voice has ended, also while paused.
    static bool IsActive(std::string_view name, const SceneObject* object = nullptr);

    /// Outlives every sound object.
    static SoundMixer& Mixer() { return System().Mixer(); }
    static SoundSystem& System();
};

} // namespace engine
