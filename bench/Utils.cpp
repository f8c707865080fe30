// What the choices and searches of a run cost. Where a count of allocations stands beside a time, it should be 0.
#include "Allocations.h"
#include "engine/Engine.h"
#include "game/pools/GameObjectPool.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "utils/collections/Sequences.h"
#include "utils/random/ShuffleBag.h"
#include "utils/random/WeightedOption.h"

#include <benchmark/benchmark.h>

#include <numeric>

namespace
{

void ChooseOneOfTwelveZombies(benchmark::State& state)
{
    std::vector<WeightedIntOption> options;
    // The weights go 0, 1, 2, 3 three times over and add up to 18. Options 0, 4 and 8 have the
    // weight zero, so the choice also has to deal with those.
    for (int i = 0; i < 12; ++i)
        options.emplace_back(i, static_cast<float>(i % 4));
    Measure(state, [&] { return GetRandomWeightedItem(options); });
}
BENCHMARK(ChooseOneOfTwelveZombies);

void TakeFromABagOfTwenty(benchmark::State& state)
{
    ShuffleBag<const int*> bag;
    // The bag holds pointers, so the items are static and keep their addresses. Their values are
    // all the same; only the twenty addresses tell them apart.
    static constexpr int Items[20] = {};
    for (const int& item : Items)
        bag.AddItem(&item);
    Measure(state, [&] { return bag.GetNextItem(); });
}
BENCHMARK(TakeFromABagOfTwenty);

// 0 to 999, made before the measuring starts so that the vector's own memory is not counted.
std::vector<int> Numbers()
{
    std::vector<int> numbers(1000);
    std::iota(numbers.begin(), numbers.end(), 0);
    return numbers;
}

// The yardstick for the sequence below. 334 of the numbers can be divided by 3; they add up to
// 166,833, doubled 333,666.
void SumAThousandByHand(benchmark::State& state)
{
    const std::vector<int> numbers = Numbers();
    Measure(state, [&] {
        int sum = 0;
        for (const int number : numbers)
            if (number % 3 == 0)
                sum += number * 2;
        return sum;
    });
}
BENCHMARK(SumAThousandByHand);

// The same filter, doubling and sum as by hand, so the difference between the two is the price of
// the sequence.
void SumAThousandBySequence(benchmark::State& state)
{
    using namespace ExtensionMethods;
    const std::vector<int> numbers = Numbers();
    Measure(state, [&] {
        return Sum(numbers | Where([](int number) { return number % 3 == 0; }), [](int number) { return number * 2; });
    });
}
BENCHMARK(SumAThousandBySequence);

void LendAndReturnAnObject(benchmark::State& state)
{
    // Declared before the pool, so that it is still there when the pool and its objects are
    // destroyed.
    engine::Engine engine{engine::EngineSettings{}};
    engine::SceneObject* original = engine::SceneObject::CreateTemplate("Walker");
    original->AddComponent<PoolGameObjectBehaviour>();
    GameObjectPool pool;
    pool.m_prefab = original;
    // Fifty are asked for beforehand, and each round returns its object before the next one
    // borrows. No more than one is ever out, so it is lending that is measured and not the making
    // of objects.
    pool.Initialise(50);
    Measure(state, [&] {
        GameObjectPoolReference walker = pool.AllocateGameObject();
        walker.Dispose();
        return walker;
    });
}
BENCHMARK(LendAndReturnAnObject);

} // namespace

BENCHMARK_MAIN();
