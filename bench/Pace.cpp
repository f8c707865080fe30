// How the levels play: a scripted beginner tries each several times. Tells how often they arrive, and how many of the
// dead they see before them in each fifth of the way. For whoever tunes spawn sections, weapons and crates.
//
//     bench_Pace [tries [level]]
#include "Stages.h"
#include "game/GameModeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/ScriptedPlayer.h"
#include "ui/hud/RetryPopup.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>

using namespace engine;

namespace
{

constexpr float Sight = 45.0f;     // metres, before the fog has them
constexpr float HalfOfView = 0.8f; // metres aside for each one ahead
constexpr int LongestRun = 9000;   // frames

struct Tally
{
    struct Stretch
    {
        double frames = 0.0;
        double seen = 0.0;
    };
    int arrivals = 0;
    int kills = 0;
    double way = 0.0; // shares of the level's length
    std::array<Stretch, 5> stretches;
};

double CountSeen(const Vector3& player)
{
    const auto isSeen = [&](const GameObjectPoolReference& zombie) {
        const Vector3 offset = zombie.Instance()->Transform().Position() - player;
        return offset.z < Sight && std::abs(offset.x) < offset.z * HalfOfView;
    };
    return static_cast<double>(std::ranges::count_if(GameContext::Instance()->ZombieManager->Zombies(), isSeen));
}

void Try(SteppedGame& game, const std::string& level, Tally& tally)
{
    const auto context = GameContext::Instance();
    context->PlayerProfile->SetValue(ProfileKeys::AdaptiveDifficultyLosses, 0); // every try is a first one
    game.EnterRun(level);
    const Ref<WorldManager> world = SteppedGame::World();
    const float length = static_cast<float>(context->GameModeManager->TargetDistance());
    context->ZombieManager->OnZombieKilled.Add(world.get(), [&](SceneObject&) { ++tally.kills; });

    ScriptedPlayer player;
    float share = 0.0f;
    for (int frame = 0; frame < LongestRun && world && !FindComponent<RetryPopup>(); ++frame)
    {
        const Vector3 place = world->m_playerPhysics->Transform().Position();
        share = std::clamp(place.z / length, 0.0f, 1.0f);
        if (share < 1.0f)
        {
            Tally::Stretch& stretch = tally.stretches[static_cast<size_t>(share * 5)];
            stretch.frames += 1.0;
            stretch.seen += CountSeen(place);
        }
        player.Play();
        game.Step();
    }
    tally.arrivals += !world;
    tally.way += static_cast<double>(share);
    player.LetGo();
    game.LeaveRun();
}

} // namespace

int main(int count, char** arguments)
{
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 10;
    for (const std::string& level : LevelsToPlay(arguments[count - 1]))
    {
        Tally tally;
        for (int run = 0; run < tries; ++run)
            Try(game, level, tally);
        std::printf("%s: %d of %d arrive; %.0f %% of the way, %d kills; in sight:", level.c_str(), tally.arrivals,
                    tries, 100 * tally.way / tries, tally.kills / tries);
        for (const Tally::Stretch& stretch : tally.stretches)
            std::printf(" %.1f", stretch.seen / std::max(stretch.frames, 1.0));
        std::printf("\n");
    }
}
