#pragma once

#include "game/StoryRun.h"
#include "profile/PlayerProfile.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"

#include <string>
#include <vector>

inline constexpr float PhoneFrame = 1.0f / 30; // seconds
inline constexpr int LongestStage = 9000;      // frames

/// This level, if the story has it; else all of the story's.
inline std::vector<std::string> LevelsToPlay(const std::string& asked)
{
    if (StoryStage::OfLevel(asked))
        return {asked};
    std::vector<std::string> levels;
    for (const ChapterProgress& chapter : SteppedGame::Profile().ChapterProgress())
        for (const std::string& level : chapter.ChapterDefinition().m_stageNames)
            levels.push_back(level);
    return levels;
}

/// After a run, from whatever screen it led to.
inline void ReturnToHub(SteppedGame& game)
{
    SteppedGame::UI().CloseAllPopups(false);
    game.Step();
    SteppedGame::UI().Trigger("FramePlayerHubOnClick");
    game.Step();
    game.WaitForScreen("Hub");
}
