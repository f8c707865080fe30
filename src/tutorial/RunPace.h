#pragma once

#include "engine/time/Time.h"
#include "presentation/sound/Audio.h"

/// While the tutorial explains something in a run, the run nearly stands still, and sounds like it.
namespace RunPace
{

inline void SlowDown(float timeScale, float soundPitch)
{
    engine::Time::SetScale(timeScale);
    Audio::SetSFXPitch(soundPitch);
}

inline void Restore()
{
    SlowDown(1.0f, 1.0f);
}

} // namespace RunPace
