#pragma once

#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "ui/hud/UIHUD.h"

/// While the tutorial explains something in a run, the run nearly stands still, and sounds like it.
namespace RunPace
{

inline void SlowDown(float timeScale, float soundPitch)
{
    if (const auto game = GameContext::Instance(); game && game->HUD)
        game->HUD->SetPace(timeScale);
    else
        engine::Time::SetScale(timeScale); // the run is over
    Audio::SetSFXPitch(soundPitch);
}

inline void Restore()
{
    SlowDown(1.0f, 1.0f);
}

} // namespace RunPace
