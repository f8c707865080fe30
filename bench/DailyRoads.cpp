// Plays each day of the daily mode from its screen, by the hands of a scripted player, until the last goal is reached
// or the run ends. Tells when each goal was, and saves a picture of every few seconds. Several tries show how many
// goals a player can hope for, without pictures.
//
//     bench_DailyRoads FOLDER [day's number or "all" [unharmed | TRIES]]
#include "Crowd.h"
#include "DailyRoad.h"
#include "base/Format.h"
#include "engine/picture/Picture.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "player/dying/PlayerDeath.h"
#include "support/PractisedPlayer.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

using namespace engine;

namespace
{

constexpr float Frame = 1.0f / 30.0f;
constexpr int LongestRun = 12000; // frames
constexpr int FramesBetweenPictures = 300;
constexpr int Goals = 3;

int GoalsReached()
{
    const Ref<WorldManager> world = SteppedGame::World();
    if (!world)
        return 0;
    return static_cast<int>(std::ranges::count_if(world->m_challengeManager->CurrentChallenges(),
                                                  [](const auto& goal) { return goal && goal->Completions() > 0; }));
}

/// Without a folder there are no pictures.
void Play(SteppedGame& game, const DailyModeDefinition& day, const std::string& folder, bool isUnharmed)
{
    OpenDailyRoad(game, day);
    Picture::SetDrawing(!folder.empty());
    game.Step(90);
    if (!folder.empty())
        game.SavePicture(base::Format("{0}/{1}.png", folder, day.m_stageName));
    Picture::SetDrawing(false);
    game.Click("Play");
    game.WaitForLevel();
    if (isUnharmed)
        MakeInvincible();

    const Ref<WorldManager> world = SteppedGame::World();
    PractisedPlayer player;
    std::printf("%-22s", day.m_stageName.c_str());
    int frame = 0;
    int reached = 0;
    for (; frame < LongestRun && reached < Goals && world && GameContext::Instance()->PlayerDeath->IsAlive(); ++frame)
    {
        const int toPicture = FramesBetweenPictures - 1 - frame % FramesBetweenPictures;
        Picture::SetDrawing(toPicture < 3 && !folder.empty());
        player.Play();
        game.Step();
        if (toPicture == 0 && !folder.empty())
            game.SavePicture(
                base::Format("{0}/{1}-{2:00}.png", folder, day.m_stageName, frame / FramesBetweenPictures));
        if (GoalsReached() <= reached)
            continue;
        reached = GoalsReached();
        std::printf(" goal %d after %3.0f s", reached, static_cast<double>(static_cast<float>(frame) * Frame));
    }
    std::printf("; %.0f m in %.0f s%s\n",
                static_cast<double>(world ? world->m_playerPhysics->Transform().Position().z : 0.0f),
                static_cast<double>(static_cast<float>(frame) * Frame),
                (reached < Goals ? ", died of " + CauseOfDeath() : "").c_str());
    std::fflush(stdout);
    player.LetGo();
    Picture::SetDrawing(false);
    game.LeaveRun();
}

} // namespace

int main(int count, char** arguments)
{
    const std::string folder = count > 1 ? arguments[1] : ".";
    const std::string_view wanted = count > 2 ? arguments[2] : "all";
    const bool isUnharmed = count > 3 && std::string_view(arguments[3]) == "unharmed";
    const int tries = count > 3 && !isUnharmed ? std::atoi(arguments[3]) : 1;
    SteppedGame game({.display = EngineSettings::Display::OffScreen, .frame = Frame});
    Picture::SetDrawing(false);
    game.StartMenus();
    for (const DailyModeDefinition& day :
         GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_definitions)
        for (int run = 0; run < tries && (wanted == "all" || wanted == std::to_string(day.m_Index)); ++run)
        {
            Random::Seed(run);
            Play(game, day, tries > 1 ? "" : folder, isUnharmed);
        }
}
