// Plays a level by the hands of a practised player and saves a picture of every few seconds, to see a run without
// playing it. "unharmed" lets the player see all of it. Each SEED is another run of the same level. "StrawWeek/4" is
// the fourth stage of an event or side story, with its light, its cast and what it lends.
//
//     bench_Watch [level [folder [seconds between pictures [unharmed|mortal [SEED]]]]]
#include "Crowd.h"
#include "Journeys.h"
#include "Stages.h"
#include "base/Errors.h"
#include "base/Format.h"
#include "base/Text.h"
#include "engine/maths/Random.h"
#include "engine/picture/Picture.h"
#include "support/PractisedPlayer.h"
#include "ui/hud/RetryPopup.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

using namespace engine;

namespace
{

/// What was not seen takes its pose only in the frame after it was first drawn.
constexpr int FramesOfAPicture = 3;
constexpr int LongestRest = 900; // frames; whoever cannot die may be stuck

void Enter(SteppedGame& game, const std::string& level)
{
    const size_t slash = level.find('/');
    if (slash == std::string::npos)
        return game.EnterRun(level);
    const int index = std::atoi(level.c_str() + slash + 1) - 1;
    for (const auto& event : SideStoriesAndEvents(game))
        if (event->m_eventUIPrefabName == level.substr(0, slash) && event->GetStage(index))
            return EnterJourney(game, event, 0, index, [&] {
                Take(WeaponForJourney(*event, *event->GetStage(index), *event->GetDifficulty(0)));
            });
    throw base::Error("no journey has the stage " + level);
}

void Play(SteppedGame& game, const std::string& level, const std::string& folder, int framesBetween, bool isUnharmed)
{
    Picture::SetDrawing(false);
    Enter(game, level);
    if (isUnharmed)
        MakeInvincible();
    const Ref<WorldManager> world = SteppedGame::World();

    PractisedPlayer player;
    int kills = 0;
    GameContext::Instance()->ZombieManager->OnZombieKilled.Add(world.get(), [&](SceneObject&) { ++kills; });
    float distance = 0.0f;
    int lastProgress = 0;
    for (int frame = 0; world && !FindComponent<RetryPopup>() && frame - lastProgress < LongestRest; ++frame)
    {
        const int framesToPicture = framesBetween - 1 - frame % framesBetween;
        Picture::SetDrawing(framesToPicture < FramesOfAPicture);
        const float reached = world->m_playerPhysics->Transform().Position().z;
        lastProgress = reached > distance + 0.05f ? frame : lastProgress;
        distance = std::max(distance, reached);
        player.Play();
        game.Step();
        if (framesToPicture == 0)
            game.SavePicture(
                base::Format("{0}/{1}-{2:000}.png", folder, base::Replace(level, "/", " "), frame / framesBetween + 1));
    }
    std::printf("%s: %s after %.0f m with %d kills\n", level.c_str(),
                !world       ? "arrived"
                : isUnharmed ? "stuck"
                             : "died",
                static_cast<double>(distance), kills);
}

} // namespace

int main(int count, char** arguments)
{
    SteppedGame game({.display = EngineSettings::Display::OffScreen,
                      .frame = PhoneFrame,
                      .online = count > 1 && std::string_view(arguments[1]).find('/') != std::string_view::npos});
    game.StartMenus();
    if (count > 5)
        engine::Random::Seed(std::atoi(arguments[5]));
    const float seconds = count > 3 ? std::strtof(arguments[3], nullptr) : 5.0f;
    const std::string folder = count > 2 ? arguments[2] : ".";
    Play(game, count > 1 ? arguments[1] : "Level01", folder,
         std::max(1, static_cast<int>(std::lround(seconds / PhoneFrame))),
         count > 4 && std::string_view(arguments[4]) == "unharmed");
}
