#pragma once

#include "Arms.h"
#include "Crowd.h"
#include "Stages.h"
#include "game/GameModeManager.h"
#include "game/RunOutcome.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerMovement.h"
#include "support/BossHunter.h"
#include "support/PractisedPlayer.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <functional>
#include <map>
#include <string>
#include <vector>

/// How runs go for a scripted beginner, and for one who knows the game.

struct Tally
{
    struct Stretch
    {
        double frames = 0.0;
        double seen = 0.0; // of the dead, added up over all frames
    };
    int arrivals = 0;
    int kills = 0;
    double way = 0.0; // shares of the level's length
    double frames = 0.0;
    double dry = 0.0;                  // frames without a round for the first weapon
    std::map<std::string, int> deaths; // how often of what
    std::array<Stretch, 5> stretches;
};

inline double CountSeen(const engine::Vector3& player)
{
    constexpr float Sight = 45.0f;     // metres, before the fog has them
    constexpr float HalfOfView = 0.8f; // metres aside for each one ahead
    const auto isSeen = [&](const GameObjectPoolReference& zombie) {
        const engine::Vector3 offset = zombie.Instance()->Transform().Position() - player;
        return offset.z < Sight && std::abs(offset.x) < offset.z * HalfOfView;
    };
    return static_cast<double>(std::ranges::count_if(GameContext::Instance()->ZombieManager->Zombies(), isSeen));
}

/// No one event tells of all ways to die.
inline int StepAndCountKills(SteppedGame& game)
{
    std::vector<engine::Ref<ZombieBehaviour>> living;
    for (const GameObjectPoolReference& zombie : GameContext::Instance()->ZombieManager->Zombies())
        living.emplace_back(zombie.Instance()->GetComponent<ZombieBehaviour>());
    std::erase_if(living, [](const auto& zombie) { return zombie->IsDead(); });
    game.Step();
    return static_cast<int>(
        std::ranges::count_if(living, [](const auto& zombie) { return zombie && zombie->IsDead(); }));
}

inline bool IsDry(const WeaponBehaviour* weapon)
{
    return weapon && weapon->AmmoCount() + weapon->AmmoStored() == 0;
}

/// Plays the run that has begun, and leaves it.
inline void Play(SteppedGame& game, ScriptedPlayer&& player, Tally& tally,
                 const std::function<void(int frame)>& beforeFrame = {})
{
    const auto context = GameContext::Instance();
    const engine::Ref<WorldManager> world = SteppedGame::World();
    const float length = static_cast<float>(context->GameModeManager->TargetDistance());
    float share = 0.0f;
    for (int frame = 0; frame < LongestStage && world && context->PlayerDeath->IsAlive(); ++frame)
    {
        const engine::Vector3 place = world->m_playerPhysics->Transform().Position();
        share = std::clamp(place.z / length, 0.0f, 1.0f);
        if (share < 1.0f)
        {
            Tally::Stretch& stretch = tally.stretches[static_cast<size_t>(share * 5)];
            tally.frames += 1.0;
            tally.dry += IsDry(context->PlayerAttack->PrimaryWeapon());
            stretch.frames += 1.0;
            stretch.seen += CountSeen(place);
        }
        if (beforeFrame)
            beforeFrame(frame);
        player.Play();
        tally.kills += StepAndCountKills(game);
    }
    const bool hasWon = !world && SteppedGame::Profile().GetValue(ProfileKeys::RunResult).ToInt32() == RunOutcome::Won;
    tally.arrivals += hasWon;
    if (!hasWon)
        ++tally.deaths[world ? CauseOfDeath() : "time"];
    tally.way += static_cast<double>(share);
    player.LetGo();
    game.LeaveRun();
}

inline void PrintDeaths(const char* whose, const Tally& tally)
{
    if (!tally.deaths.empty())
        std::printf("; %s die of", whose);
    for (const auto& [cause, times] : tally.deaths)
        std::printf(" %s %d", cause.c_str(), times);
}

/// Each time by both players, with the same chances. Prints how often they arrive, how much of the time they had no
/// round for their first weapon, how many of the dead the beginner sees ahead in each fifth of the way, and how long a
/// run takes: a boss may be a matter of time.
inline void TryWithBoth(SteppedGame& game, const std::string& what, int tries, const std::function<void()>& enter)
{
    Tally beginner, expert;
    for (int run = 0; run < tries; ++run)
    {
        engine::Random::Seed(run);
        enter();
        Play(game, BossHunter(), beginner);
        engine::Random::Seed(run);
        enter();
        Play(game, PractisedPlayer(), expert);
    }
    std::printf("%s: of %d, %d beginners arrive (%.0f %% of the way, %d kills, %.0f %% dry), %d experts (%.0f %%, %d "
                "kills, %.0f %% dry); in sight:",
                what.c_str(), tries, beginner.arrivals, 100 * beginner.way / tries, beginner.kills / tries,
                100 * beginner.dry / beginner.frames, expert.arrivals, 100 * expert.way / tries, expert.kills / tries,
                100 * expert.dry / expert.frames);
    for (const Tally::Stretch& stretch : beginner.stretches)
        std::printf(" %.1f", stretch.seen / std::max(stretch.frames, 1.0));
    const double framesPerSecond = 1.0 / static_cast<double>(PhoneFrame);
    std::printf("; a run takes %.0f and %.0f s", beginner.frames / tries / framesPerSecond,
                expert.frames / tries / framesPerSecond);
    PrintDeaths("beginners", beginner);
    PrintDeaths("experts", expert);
    std::printf("\n");
    std::fflush(stdout);
}
