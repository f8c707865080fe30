/*
 * Tests weighted choice, random picks, shuffling and the shuffle bag against scripted random
 * numbers. The code under test is never handed the ScriptedRandom, so one has to be alive while
 * that code draws. It gives out its numbers in order and notes the kind and bounds of each draw;
 * TakeDraws returns the notes and empties them. The tests therefore pin how often the code draws
 * as well as what it picks.
 */
#include "support/ScriptedRandom.h"

#include "utils/collections/ListExtensions.h"
#include "utils/random/ShuffleBag.h"
#include "utils/random/WeightedOption.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <memory>

namespace
{

using Draws = std::vector<std::string>;

// Gives each option its index as value, so the chosen value tells which weight won.
std::vector<WeightedIntOption> Options(const std::vector<float>& weights)
{
    std::vector<WeightedIntOption> options;
    for (const float weight : weights)
        options.emplace_back(static_cast<int>(options.size()), weight);
    return options;
}

// The first option whose running sum reaches the drawn number wins. Weights 0, 2, 0, 1 have the
// sums 0, 2, 2, 3, so 2.0 still picks index 1 and 2.001 picks index 3. Zero, negative and NaN
// weights add nothing and cannot win, even when 0 is drawn; if no other weight is left, there is
// no draw.
TEST(WeightedChoice, FollowsTheRunningSumOfWeights)
{
    const struct
    {
        std::vector<float> weights;
        float drawn;
        int chosen; // −1: none
        Draws draws;
    } cases[] = {
        {{0, 2, 0, 1}, 0.0f, 1, {"float 0 3"}},
        {{0, 2, 0, 1}, 2.0f, 1, {"float 0 3"}},
        {{0, 2, 0, 1}, 2.001f, 3, {"float 0 3"}},
        {{0, 2, 0, 1}, 3.0f, 3, {"float 0 3"}},
        {{1, 2, 4}, 9.0f, 2, {"float 0 7"}},
        {{0, -3, 5}, 0.0f, 2, {"float 0 5"}},
        {{0, -3, NAN}, 0.0f, -1, {}},
        {{}, 0.0f, -1, {}},
    };
    for (const auto& test : cases)
    {
        ScriptedRandom random({test.drawn});
        const auto options = Options(test.weights);
        const WeightedIntOption* chosen = GetRandomWeightedItem(options);
        EXPECT_EQ(chosen ? chosen->Value() : -1, test.chosen) << test.drawn;
        EXPECT_EQ(random.TakeDraws(), test.draws);
    }
}

TEST(WeightedChoice, TakesListsOfPointersToo)
{
    ScriptedRandom random({1.5f});
    std::vector<std::unique_ptr<WeightedIntOption>> options;
    options.push_back(std::make_unique<WeightedIntOption>(7, 1.0f));
    options.push_back(std::make_unique<WeightedIntOption>(8, 1.0f));
    EXPECT_EQ(GetRandomWeightedItem(options)->Value(), 8);
}

TEST(RandomItems, DrawOnceAndOnlyFromWhatIsThere)
{
    std::vector<int> numbers{10, 20, 30};
    ScriptedRandom random({2, 2, 0, 1});
    EXPECT_EQ(ListUtils::RandomItem(numbers), 30);
    EXPECT_EQ(ListUtils::RandomItem(numbers, 1), 30);
    EXPECT_EQ(ListUtils::RandomItem(numbers, 3), 0);
    EXPECT_EQ(ListUtils::RandomAndRemove(numbers), 10);
    // The last item fills the gap, so removal does not keep the order.
    EXPECT_EQ(numbers, (std::vector{30, 20}));
    EXPECT_EQ(ExtensionMethods::GetRandomItem(numbers), 20);
    EXPECT_EQ(random.TakeDraws(), (Draws{"int 0 3", "int 1 3", "int 0 3", "int 0 2"}));

    numbers.clear();
    EXPECT_EQ(ListUtils::RandomItem(numbers), 0);
    EXPECT_EQ(ListUtils::RandomAndRemove(numbers), 0);
    EXPECT_EQ(random.TakeDraws(), Draws());
    EXPECT_THROW(ExtensionMethods::GetRandomItem(numbers), base::OutOfRangeError);
}

TEST(Shuffle, ChangesPlacesFromTheEnd)
{
    std::string letters = "abcde";
    ScriptedRandom random({0, 3, 1, 0}); // ebcda, the same, ecbda, cebda
    ListUtils::Shuffle(letters);
    EXPECT_EQ(letters, "cebda");
    EXPECT_EQ(random.TakeDraws(), (Draws{"int 0 5", "int 0 4", "int 0 3", "int 0 2"}));
    letters = "a";
    ListUtils::Shuffle(letters);
    EXPECT_EQ(random.TakeDraws(), Draws());
}

TEST(ShuffleBag, HandsOutEverythingOncePerCycle)
{
    ShuffleBag<const char*> bag;
    EXPECT_TRUE(bag.Empty());
    EXPECT_EQ(bag.GetNextItem(), nullptr);

    ScriptedRandom random;
    bag.AddItem("A");
    EXPECT_EQ(bag.GetNextItem(), std::string("A"));
    EXPECT_EQ(random.TakeDraws(), Draws());

    bag.AddItem("B");
    bag.AddItem("C");
    const auto cycle = [&bag](size_t length) {
        std::string items;
        while (items.size() < length)
            items += bag.GetNextItem();
        // No numbers are scripted here, so only the contents of a cycle are compared, not their
        // order.
        std::ranges::sort(items);
        return items;
    };
    EXPECT_EQ(cycle(3), "ABC");
    EXPECT_EQ(cycle(3), "ABC");
    EXPECT_EQ(random.TakeDraws(), (Draws{"int 0 3", "int 0 2", "int 0 3", "int 0 2"}));

    for (const int duplicates : {2, 0})
    {
        bag.SetDuplicateCount(duplicates);
        // A count of 0 acts like 1: each item still comes once.
        EXPECT_EQ(cycle(duplicates == 2 ? 6 : 3), duplicates == 2 ? "AABBCC" : "ABC");
    }
}

TEST(ShuffleBag, TakesTheLastShuffledIndexFirst)
{
    ShuffleBag<const char*> bag;
    for (const char* item : {"A", "B", "C"})
        bag.AddItem(item);
    ScriptedRandom random({0, 1}); // ABC → CBA → CBA
    EXPECT_EQ(bag.GetNextItem(), std::string("A"));
    bag.AddItem("D"); // joins in the next cycle
    EXPECT_EQ(bag.GetNextItem(), std::string("B"));
    EXPECT_EQ(bag.GetNextItem(), std::string("C"));
    // Two draws are one shuffle of three items, so adding D did not shuffle the running cycle
    // again.
    EXPECT_EQ(random.TakeDraws().size(), 2u);
}

} // namespace
