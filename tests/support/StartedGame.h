#pragma once

#include "content/bundles/AssetBundleManager.h"
#include "engine/assets/Assets.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"

#include <gtest/gtest.h>

/// A test of the game as it ships, from its boot scene on.
class StartedGameTest : public testing::Test, public SteppedGame
{
protected:
    using SteppedGame::SteppedGame;
};
