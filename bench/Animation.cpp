// What animation costs each frame. The names say what one iteration is.
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Objects.h"
#include "engine/time/Clock.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace
{

using namespace engine;

constexpr int Zombies = 60;
constexpr int Nodes = 20;

/// Every node turns, one moves too, with as many keys as a thinned walk has.
ClipData Walk(const std::string& name, float swing)
{
    constexpr int keys = 16;
    ClipData clip{.name = name, .length = 1.6f, .loops = true, .nodes = {}, .values = {}, .events = {}};
    for (int node = 0; node < Nodes; ++node)
    {
        ClipData::NodeTrack track{"node" + std::to_string(node), {}, {}, {}};
        for (int key = 0; key <= keys; ++key)
        {
            const float t = static_cast<float>(key) / keys;
            const float wave = std::sin(t * 6.2831853f + static_cast<float>(node));
            track.turns.push_back({t * clip.length, Quaternion::Euler(swing * wave, 5 * wave, 0)});
            if (node == 0)
                track.moves.push_back({t * clip.length, {0, 0.02f * wave, 0}});
        }
        clip.nodes.push_back(std::move(track));
    }
    clip.events = {{0.4f, "OnFootstep", {}}, {1.2f, "OnFootstep", {}}};
    return clip;
}

/// Hips with a spine, and limbs of three nodes each.
SceneObject* MakeBody()
{
    SceneObject* body = SceneObject::Create("Zombie");
    SceneObject* hips = SceneObject::Create("node0", body);
    SceneObject* above = hips;
    for (int node = 1; node < Nodes; ++node)
        above = SceneObject::Create("node" + std::to_string(node), node % 3 == 1 ? hips : above);
    return body;
}

class Crowd
{
public:
    explicit Crowd(bool fades)
    {
        for (int i = 0; i < Zombies; ++i)
        {
            auto* player = MakeBody()->AddComponent<ClipPlayer>();
            player->AddClip(&m_walk);
            player->AddClip(&m_run);
            player->Play("walk");
            player->SetClipTime("walk", 1.6f * static_cast<float>(i) / Zombies);
            player->Advance(0);
            if (fades)
                player->CrossFade("run", 1e9f);
            m_players.push_back(player);
        }
    }
    void LeaveScreen()
    {
        for (ClipPlayer* player : m_players)
            player->ReportSeen();
        Clock::Advance(0);
        Clock::Advance(0);
    }
    /// As the renderer does: what moved is out of date only after somebody asked for it.
    void AskForPlaces()
    {
        for (ClipPlayer* player : m_players)
            player->GetObject()->Visit(Inactive::Skip, [](SceneObject& object) {
                Matrix4 place = object.Transform().LocalToWorld();
                benchmark::DoNotOptimize(place);
                return true;
            });
    }

private:
    Engine m_engine{EngineSettings{}};
    AnimationClip m_walk{Walk("walk", 20)};
    AnimationClip m_run{Walk("run", 50)};
    std::vector<ClipPlayer*> m_players;
};

void Advance(benchmark::State& state, Crowd& crowd)
{
    for (auto _ : state)
    {
        AnimationPlayer::AdvanceAll();
        state.PauseTiming();
        Clock::Advance(0.016f);
        crowd.AskForPlaces();
        state.ResumeTiming();
    }
}

void SixtyZombiesWalk(benchmark::State& state)
{
    Crowd crowd(false);
    Advance(state, crowd);
}
BENCHMARK(SixtyZombiesWalk);

void SixtyZombiesFadeFromWalkToRun(benchmark::State& state)
{
    Crowd crowd(true);
    Advance(state, crowd);
}
BENCHMARK(SixtyZombiesFadeFromWalkToRun);

void SixtyZombiesOffTheScreen(benchmark::State& state)
{
    Crowd crowd(false);
    crowd.LeaveScreen();
    Advance(state, crowd);
}
BENCHMARK(SixtyZombiesOffTheScreen);

} // namespace

BENCHMARK_MAIN();
