// What physics costs in a level: 8 ground tiles of 33 × 33 heights, 2000 props, 40 walkers with limbs. The names say
// what one iteration is.
#include "engine/physics/Physics.h"
#include "BenchmarkTargets.h"
#include "engine/Engine.h"
#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"

#include <array>
#include <memory>

namespace
{

using namespace engine;

// The tiles lie end to end along z, so eight of 32 give a strip from z = 0 to 256. The range in
// Somewhere and the turning point in RunnerFrame are both derived from this length.
constexpr float TileSize = 32.0f;
constexpr int Tiles = 8;
constexpr int Props = 2000;
constexpr int Walkers = 40;
constexpr float PhysicsStep = 0.06f;

class Level
{
public:
    Level()
    {
        // A fixed seed gives each Level the same heights and props. The draws in the timed loops
        // go on from there, so each benchmark meets the same sequence whenever its Level is built
        // anew.
        Random::Seed(7);
        std::vector<float> heights(33 * 33);
        for (float& height : heights)
            height = Random::Range(0.0f, 0.05f);
        m_ground->SetHeights(33, 33, heights);
        for (int i = 0; i < Tiles; ++i)
        {
            // Tile i is placed at x = -16 and z = 32 × i, so the last one, number 7, is at z =
            // 224.
            auto* terrain =
                Make("tile", {-TileSize / 2, 0, TileSize * static_cast<float>(i)}, 8)->AddComponent<Terrain>();
            // All tiles share this one set of heights, which Level owns, so a change to it
            // concerns the whole strip.
            terrain->SetData(m_ground.get());
        }
        for (int i = 0; i < Props; ++i)
            Make("prop", Somewhere(), 15)->AddComponent<BoxCollider>()->SetBox({0, 1, 0}, {0.5f, 2, 0.5f});
    }

    static SceneObject* Make(const char* name, const Vector3& position, int layer)
    {
        SceneObject* object = SceneObject::Create(name);
        object->Transform().SetPosition(position);
        object->SetLayer(layer);
        return object;
    }
    // Stays one unit inside the strip: x from -15 to 15, z from 1 to 255. The braces make x the
    // first draw and z the second, so swapping them would change every place that follows from the
    // seed.
    static Vector3 Somewhere()
    {
        return {Random::Range(-15.0f, 15.0f), 0.5f, Random::Range(1.0f, TileSize * Tiles - 1)};
    }

    /// A body with a trigger, a chest and four limbs that swing.
    void AddWalkers()
    {
        // Each walker brings six colliders: its own capsule, the trigger on a child, and one on
        // each of four limbs. Forty walkers thus add 240 to the 2000 boxes of the props.
        for (int i = 0; i < Walkers; ++i)
        {
            SceneObject* walker = Make("walker", Somewhere(), 11);
            auto* body = walker->AddComponent<Rigidbody>();
            body->SetTurns(false);
            body->SetInterpolates(true);
            walker->AddComponent<CapsuleCollider>()->SetCapsule({0, 1, 0}, 0.3f, 2.0f);
            auto* reach = SceneObject::Create("reach", walker)->AddComponent<SphereCollider>();
            reach->SetSphere({0, 1, 0}, 1.0f);
            reach->SetTrigger(true);
            for (int limb = 0; limb < 4; ++limb)
            {
                SceneObject* arm = SceneObject::Create("limb", walker);
                arm->Transform().SetLocalPosition({0, 1, 0});
                arm->AddComponent<CapsuleCollider>()->SetCapsule({0, 0.5f, 0}, 0.1f, 1.0f);
                m_limbs.push_back(arm);
            }
            m_walkers.push_back(body);
        }
    }
    // To be called before every step. The limbs turn by a degree a frame and jump from 89 back to
    // 0, so their colliders have moved each time.
    void Walk(int frame)
    {
        for (SceneObject* limb : m_limbs)
            limb->Transform().SetLocalEulerAngles({static_cast<float>(frame % 90), 0, 0});
        // Only the sideways and forward speeds are set anew. The vertical one is handed back as it
        // was, or a falling walker would lose its fall in every frame.
        for (Rigidbody* walker : m_walkers)
            walker->SetVelocity({0, walker->Velocity().y, 1});
    }

private:
    // Must stay the first member: members are built in this order, and the constructor makes scene
    // objects, which need a running engine.
    Engine m_engine{EngineSettings{}};
    std::unique_ptr<TerrainData> m_ground = std::make_unique<TerrainData>();
    std::vector<Rigidbody*> m_walkers;
    std::vector<SceneObject*> m_limbs;
};

void GroundRay(benchmark::State& state)
{
    Level level;
    // The mask 0x1100 has bits 8 and 12 set: the tiles on layer 8 count, the props on 15 do not.
    // The ray starts at a height of 50.5 and is 100 long, so it reaches well below the ground.
    for (auto _ : state)
        benchmark::DoNotOptimize(Physics::CastRay(Level::Somewhere() + Vector3(0, 50, 0), {0, -1, 0}, 100, 0x1100));
    // Rate and invert together turn this into the seconds that 10,000 rays take. At 5000 ns a ray,
    // the limit given in main, that is 0.05, a twentieth of a core.
    state.counters["share_of_a_core_at_10000_a_second"] = benchmark::Counter(
        static_cast<double>(state.iterations()) / 10'000, benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(GroundRay);

void BulletRay(benchmark::State& state)
{
    Level level;
    std::array<PhysicsHit, 10> hits;
    for (auto _ : state)
        benchmark::DoNotOptimize(Physics::CastRay(hits, Level::Somewhere() + Vector3(0, 1, 0),
                                                  {Random::Range(-0.2f, 0.2f), 0, 1}, 60, Physics::AllLayers));
}
BENCHMARK(BulletRay);

void CrateFootprint(benchmark::State& state)
{
    Level level;
    for (auto _ : state)
        benchmark::DoNotOptimize(Physics::CastBox(Level::Somewhere() + Vector3(0, 50, 0), {1, 0, 1}, {0, -1, 0}));
}
BENCHMARK(CrateFootprint);

// One iteration is a move forward and then one down, which presses the runner back onto the
// ground. Past z = 251 it returns to z = 5, since beyond 256 there is no tile to stand on.
void RunnerFrame(benchmark::State& state)
{
    Level level;
    auto* capsule = Level::Make("runner", {0, 1, 5}, 0)->AddComponent<CharacterCapsule>();
    for (auto _ : state)
    {
        if (capsule->Transform().Position().z > TileSize * Tiles - 5)
            capsule->Transform().SetPosition({0, 1, 5});
        capsule->Move({0, 0, 0.2f});
        capsule->Move({0, -0.2f, 0});
    }
}
BENCHMARK(RunnerFrame);

void StepWith40Walkers(benchmark::State& state)
{
    Level level;
    level.AddWalkers();
    int frame = 0;
    for (auto _ : state)
    {
        level.Walk(++frame);
        Engine::Instance().Step(PhysicsStep);
    }
}
BENCHMARK(StepWith40Walkers)->Unit(benchmark::kMicrosecond);

void FrameWith40Walkers(benchmark::State& state)
{
    Level level;
    level.AddWalkers();
    int frame = 0;
    for (auto _ : state)
    {
        level.Walk(++frame);
        Engine::Instance().Step(1.0f / 60.0f);
    }
}
BENCHMARK(FrameWith40Walkers)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int count, char** arguments)
{
    // 10,000 a second may take a twentieth of a core.
    return RunBenchmarks(count, arguments, {{"GroundRay", "a ray at the ground", 5000}});
}
