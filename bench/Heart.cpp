// What the heart of the engine costs each frame. The names say what one iteration is.
#include "BenchmarkTargets.h"
#include "engine/Engine.h"
#include "engine/events/Event.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

namespace
{

using namespace engine;

// It overrides no update, so a frame pays only for its being there. The fields are of different
// kinds, among them a reference, which the benchmark of templates points at the root.
class Idle : public Component
{
    ENGINE_TYPE(Idle, Component)
public:
    float m_speed = 1.0f;
    int m_count = 2;
    bool m_on = true;
    Vector3 m_offset;
    Ref<SceneObject> m_target;
    std::string m_name = "idle";
};
void Idle::Describe(TypeBuilder<Idle>& type)
{
    type.Field("m_speed", &Idle::m_speed)
        .Field("m_count", &Idle::m_count)
        .Field("m_on", &Idle::m_on)
        .Field("m_offset", &Idle::m_offset)
        .Field("m_target", &Idle::m_target)
        .Field("m_name", &Idle::m_name);
}

// Update and handler do no more than an addition, so the time measured is nearly all the engine's
// way to them.
class Updated : public Component
{
    ENGINE_TYPE_PLAIN(Updated, Component)
public:
    int m_updates = 0;
    void Hear(int value) { m_updates += value; }

protected:
    void OnUpdate() override { ++m_updates; }
};

class Waiting : public Component
{
    ENGINE_TYPE_PLAIN(Waiting, Component)
public:
    // Never ends: each frame resumes it once, and it at once waits for the next.
    Routine Wait()
    {
        for (;;)
            co_await NextFrame();
    }
};

// Nanoseconds for one item, from an inverted rate. 100 iterations over 10,000 items give 100 *
// 10,000 * 1e-9 = 0.001; if they took 0.03 seconds, the result is 0.03 / 0.001 = 30. Call it after
// the loop, with the number of items that one iteration handles.
void PerItem(benchmark::State& state, int count)
{
    state.counters["ns_each"] = benchmark::Counter(static_cast<double>(state.iterations()) * count * 1e-9,
                                                   benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}

void FrameWith10000Updates(benchmark::State& state)
{
    Engine engine{EngineSettings{}};
    for (int i = 0; i < 10'000; ++i)
        SceneObject::Create("updated")->AddComponent<Updated>();
    // One frame ahead of the measurement, so that what new components cost only once stays out of
    // it.
    engine.Step(0.016f);
    for (auto _ : state)
        engine.Step(0.016f);
    PerItem(state, 10'000);
}
BENCHMARK(FrameWith10000Updates);

void FrameWith100000IdleComponents(benchmark::State& state)
{
    Engine engine{EngineSettings{}};
    for (int i = 0; i < state.range(0); ++i)
        SceneObject::Create("idle")->AddComponent<Idle>();
    engine.Step(0.016f);
    for (auto _ : state)
        engine.Step(0.016f);
}
// The run with 0 shows what an empty frame costs, to hold against the one with 100,000.
BENCHMARK(FrameWith100000IdleComponents)->Arg(0)->Arg(100'000);

void FrameWith10000WaitingRoutines(benchmark::State& state)
{
    Engine engine{EngineSettings{}};
    for (int i = 0; i < 10'000; ++i)
    {
        auto* component = SceneObject::Create("waiting")->AddComponent<Waiting>();
        component->StartRoutine(component->Wait());
    }
    for (auto _ : state)
        engine.Step(0.016f);
    PerItem(state, 10'000);
}
BENCHMARK(FrameWith10000WaitingRoutines);

void ReadReference(benchmark::State& state)
{
    Engine engine{EngineSettings{}};
    std::vector<Ref<Updated>> references;
    for (int i = 0; i < 1000; ++i)
        references.emplace_back(SceneObject::Create("target")->AddComponent<Updated>());
    // One iteration reads all 1000. DoNotOptimize keeps the compiler from dropping reads whose
    // result nobody uses.
    for (auto _ : state)
        for (const Ref<Updated>& reference : references)
            benchmark::DoNotOptimize(reference.get());
    PerItem(state, 1000);
}
BENCHMARK(ReadReference);

void RaiseEventWith10Handlers(benchmark::State& state)
{
    Engine engine{EngineSettings{}};
    Event<int> event;
    for (int i = 0; i < 10; ++i)
        event.Add(SceneObject::Create("listener")->AddComponent<Updated>(), &Updated::Hear);
    for (auto _ : state)
        event.Raise(1);
    PerItem(state, 10);
}
BENCHMARK(RaiseEventWith10Handlers);

void InstantiateTemplateOf30ObjectsWith40Components(benchmark::State& state)
{
    Engine engine{EngineSettings{}};
    SceneObject* root = SceneObject::CreateTemplate("root");
    for (int i = 0; i < 29; ++i)
    {
        // Gives the tree a second level. The first child finds root empty and goes under it;
        // later, every third goes under root's first child: 20 children under root, 9 below that
        // one.
        SceneObject* child = SceneObject::CreateTemplate("child", i % 3                ? root
                                                                  : root->ChildCount() ? root->Child(0)
                                                                                       : root);
        // A reference that stays within the tree being copied. With the root's own, there are 30
        // of Idle and 10 of Updated, the 40 of the name.
        child->AddComponent<Idle>()->m_target = root;
        if (i < 10)
            child->AddComponent<Updated>();
    }
    root->AddComponent<Idle>();
    for (auto _ : state)
    {
        SceneObject* copy = Instantiate(*root);
        // Clearing away is not timed, but has to happen in each iteration, or the copies would
        // pile up and slow the later ones.
        state.PauseTiming();
        DestroyNow(copy);
        engine.Step(0.016f);
        state.ResumeTiming();
    }
    DestroyNow(root);
}
BENCHMARK(InstantiateTemplateOf30ObjectsWith40Components);

} // namespace

int main(int count, char** arguments)
{
    // The names must match the registered ones, including the "/100000" that the library appends
    // for an argument. The last number is the count of items in an iteration; the copy has none,
    // as it is judged whole.
    return RunBenchmarks(count, arguments,
                         {{"FrameWith10000Updates", "the update of a component", 30, 10'000},
                          {"FrameWith100000IdleComponents/100000", "an idle component in a frame", 0.01, 100'000},
                          {"FrameWith10000WaitingRoutines", "resuming a routine", 150, 10'000},
                          {"ReadReference", "reading a reference", 2, 1000},
                          {"RaiseEventWith10Handlers", "a handler of an event", 20, 10},
                          {"InstantiateTemplateOf30ObjectsWith40Components", "a copy of 30 objects", 60'000}});
}
