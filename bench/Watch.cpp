// Plays a level by the hands of a scripted player and saves a picture of every few seconds, to see a run without
// playing it.
//
//     bench_Watch [level [folder [seconds between pictures]]]
#include "app/GameTypes.h"
#include "engine/Engine.h"
#include "engine/log/Log.h"
#include "engine/maths/Random.h"
#include "engine/picture/Picture.h"
#include "engine/scenes/Scene.h"
#include "game/StoryRun.h"
#include "player/PlayerDeath.h"
#include "profile/PlayerProfile.h"
#include "support/Folders.h"
#include "support/ScriptedPlayer.h"
#include "ui/UIManager.h"
#include "ui/hud/RetryPopup.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <string>

using namespace engine;

namespace
{

constexpr float Frame = 1.0f / 30;

void SavePicture(const std::string& path)
{
    const auto png = Picture::Capture().ToPng(Image::Channels::Colour);
    std::ofstream(path, std::ios::binary)
        .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
}

void Play(Engine& engine, const std::string& level, const std::string& folder, int framesBetween)
{
    const auto world = [] { return GameContext::Instance()->WorldManager; };
    const auto stepUntil = [&](const std::function<bool()>& isOver) {
        for (int frame = 0; frame < 3000 && !isOver(); ++frame)
            engine.Step(Frame);
    };
    stepUntil(
        [] { return GameContext::Initialised() && GameContext::Instance()->UIManager->CurrentFlowID() == "Hub"; });
    const auto game = GameContext::Instance();
    HandOverStoryRun(*game->PlayerProfile, StoryStage::OfLevel(level).value_or(StoryStage()));
    game->UIManager->Trigger("ForceIntoGame");
    stepUntil([&] { return world() && world()->m_loaded; });

    ScriptedPlayer player;
    int kills = 0;
    game->ZombieManager->OnZombieKilled.Add(world().get(), [&](SceneObject&) { ++kills; });
    float distance = 0.0f;
    for (int frame = 1; world() && !FindComponent<RetryPopup>(); ++frame)
    {
        distance = world()->m_playerPhysics->Transform().Position().z;
        player.Play();
        engine.Step(Frame);
        if (frame % framesBetween == 0)
            SavePicture(folder + "/" + level + "-" + std::to_string(frame / 30) + ".png");
    }
    std::printf("%s: %s after %.0f m with %d kills\n", level.c_str(), world() ? "died" : "arrived",
                static_cast<double>(distance), kills);
}

} // namespace

int main(int count, char** arguments)
{
    RegisterGameTypes();
    Log::SetEcho(false);
    EngineSettings settings;
    settings.display = EngineSettings::Display::OffScreen;
    settings.contentFolder = (BuildRoot() / "content").string();
    Engine engine(settings);
    Random::Seed(1);
    Scenes::Load("Boot");
    const float seconds = count > 3 ? std::strtof(arguments[3], nullptr) : 5.0f;
    Play(engine, count > 1 ? arguments[1] : "Level01", count > 2 ? arguments[2] : ".",
         std::max(1, static_cast<int>(seconds / Frame)));
}
