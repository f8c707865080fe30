/*
 * Plays whole levels where pictures are drawn in software, and fails when the driver compiles a
 * shader after loading. The measure is the number of files in the driver's cache: counted once the
 * level is loaded, and again when the run is over and its game destroyed. An earlier start, thrown
 * away, has filled the cache with what loading compiles, so that only play can add to it.
 */
#include "engine/device/Device.h"
#include "engine/picture/Picture.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "support/ColdShaders.h"
#include "support/ScriptedPlayer.h"
#include "support/SteppedGame.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <string>

using engine::Picture;

namespace
{

struct Road
{
    const char* level;
    QualitySetting quality;
};

// GoogleTest wants unique names without blanks or signs, so the two parts are joined bare: Level01
// at Low becomes Level01Low.
std::string NameOf(const testing::TestParamInfo<Road>& road)
{
    return std::string(road.param.level) + (road.param.quality == QualitySetting::Low ? "Low" : "High");
}

class LongShaders : public testing::TestWithParam<Road>
{
protected:
    /// With its level loaded.
    std::unique_ptr<SteppedGame> StartRun() const
    {
        auto game = std::make_unique<SteppedGame>(SteppedGameSettings{
            .display = engine::EngineSettings::Display::OffScreen, .width = 320, .height = 180, .frame = 1.0f / 30});
        game->StartMenus();
        game->SelectQuality(GetParam().quality);
        game->EnterRun(GetParam().level);
        return game;
    }
    static void PlayToTheEnd(SteppedGame& game)
    {
        constexpr int FramesBetween = 4; // what fades in takes twelve
        // In steps of a thirtieth of a second this is about 133 seconds; a run that is not
        // complete by then fails.
        constexpr int LongestRun = 4000;
        PlayerMovement& player = *SteppedGame::World()->m_playerMovement;
        player.GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        player.SetDisableFlatWallDeath(true);
        const engine::Ref<GameModeManager> run = GameContext::Instance()->GameModeManager;
        ScriptedPlayer hands;
        for (int frame = 0; frame < LongestRun && run && !run->m_runCompleted; ++frame)
        {
            // Of twelve frames in a row three are drawn, say 0, 4 and 8, so a fade is seen while
            // the rest cost no drawing.
            Picture::SetDrawing(frame % FramesBetween == 0);
            hands.Play();
            game.Step();
        }
        EXPECT_TRUE(run && run->m_runCompleted);
    }
    /// Results of its compiler that the driver has kept.
    size_t Compiled() const
    {
        using Files = std::filesystem::recursive_directory_iterator;
        return static_cast<size_t>(std::ranges::count_if(Files(m_shaders.Folder()),
                                                         [](const auto& entry) { return entry.is_regular_file(); }));
    }

private:
    ColdShaders m_shaders;
};

/// Or each would hold the picture up for a tenth of a second, when it first shows.
TEST_P(LongShaders, AreCompiledWhileTheLevelLoads)
{
    // This game is destroyed within the statement, which makes the driver write its last files
    // before the second start is counted.
    StartRun();
    if (!engine::Device::Get().drawsInSoftware)
        GTEST_SKIP() << "a graphics card's driver keeps its secrets";

    std::unique_ptr<SteppedGame> game = StartRun();
    const size_t before = Compiled();
    PlayToTheEnd(*game);
    // The switch is static and outlives the game, so it must be on again for the next case.
    Picture::SetDrawing(false);
    game.reset(); // the driver writes them down by and by, and the last ones now
    Picture::SetDrawing(true);
    EXPECT_EQ(Compiled(), before) << "assets/shader lacks some that this road shows";
}

INSTANTIATE_TEST_SUITE_P(, LongShaders,
                         testing::Values(Road{"Level01", QualitySetting::High}, Road{"Level01", QualitySetting::Low},
                                         Road{"Level04", QualitySetting::High}, Road{"Level04", QualitySetting::Low}),
                         NameOf);

} // namespace
