#pragma once

#include "support/BossHunter.h"
#include "support/StartedGame.h"
#include "ui/hud/RetryPopup.h"

inline bool IsAskedToRetry()
{
    return engine::FindComponent<RetryPopup>() != nullptr;
}

/// Plays the stage that has begun by keys alone, and once more after every death, until its results come.
inline void PlayUntilWon(SteppedGame& game)
{
    constexpr int LongestTry = 30'000; // frames
    for (int deaths = 0; SteppedGame::World(); ++deaths)
    {
        ASSERT_LT(deaths, 25) << "the stage is too hard";
        BossHunter player;
        for (int frame = 0; frame < LongestTry && SteppedGame::World() && !IsAskedToRetry(); ++frame)
        {
            player.Play();
            game.Step();
        }
        player.LetGo();
        if (!SteppedGame::World())
            return;
        game.Click("Retry/First");
        game.StepUntil([] { return !SteppedGame::World(); });
        game.WaitForLevel();
    }
}
