/*
 * Checks the containers of the core library: a dictionary that keeps its order, a table for keys
 * with gaps, lists chosen by platform, and two pools. Several tests read their content from JSON,
 * since data made by hand can hold duplicates or keys without values. The list pool is static and
 * thus shared by all code that uses lists of the same element type.
 */
#include "base/Errors.h"
#include "core/collections/ListPool.h"
#include "core/collections/PlatformSpecificCollection.h"
#include "core/collections/SerializableDictionary.h"
#include "core/collections/StaticCompactGapArray.h"
#include "engine/data/ObjectJson.h"
#include "engine/log/Log.h"

#include <gtest/gtest.h>

using namespace Brenzo::Core;
using namespace Brenzo::Core::Collections;

namespace
{

using Factors = SerializableDictionary<std::string, float>;

std::string TextOf(const Factors& factors)
{
    std::string text;
    for (const auto [key, value] : factors)
        text += base::Format("{0}={1} ", key, value);
    return text;
}

} // namespace

TEST(SerializableDictionary, KeepsItsOrderAndReplaces)
{
    Factors factors;
    factors.Add("low", 1);
    factors.Add("middle", 2);
    factors.Add("high", 3);
    // Adding a key again changes the value in its old place, so low stays in front.
    factors.Add("low", 4);
    EXPECT_TRUE(factors.Remove("middle"));
    EXPECT_FALSE(factors.Remove("middle"));
    // With a value given, the entry goes only if that value matches; high holds 3, so it stays.
    EXPECT_FALSE(factors.Remove("high", 2));
    EXPECT_EQ(TextOf(factors), "low=4 high=3 ");
    float value = 9;
    EXPECT_FALSE(factors.TryGetValue("middle", value));
    EXPECT_EQ(value, 0);
    // Reading a missing key throws and does not insert it, unlike std::map.
    EXPECT_THROW(factors["middle"], base::KeyNotFoundError);
    EXPECT_THROW(factors.At(2), base::OutOfRangeError);

    int32_t visited = 0;
    for ([[maybe_unused]] const auto entry : factors)
        if (++visited < 5)
            factors.Add("added" + std::to_string(visited), 0);
    // Two entries at the start and one added on each of the first four visits make six: the loop
    // follows the growing dictionary.
    EXPECT_EQ(visited, 6);
}

TEST(SerializableDictionary, TheFirstOfTwoEqualKeysInContentCounts)
{
    auto factors = engine::FromJson<Factors>(R"({"m_keys": ["low", "low", "high", "alone"], "m_values": [1, 2, 3]})");
    EXPECT_EQ(factors["low"], 1);
    factors.Remove("low");
    // Removing takes out one entry, so the second low comes to light. The key "alone" has no value
    // and is dropped.
    EXPECT_EQ(TextOf(factors), "low=2 high=3 ");
}

TEST(StaticCompactGapArray, FindsItemsInRuns)
{
    StaticCompactGapArray<std::string> table;
    std::string item = "before";
    EXPECT_FALSE(table.TryGetValue(0, item));
    EXPECT_EQ(item, "");
    {
        // The braces end the populator scope before the table is read.
        auto scope = table.GetPopulatorScope();
        for (const int32_t key : {0, 1, 65, 66, 67, 100})
            scope.AddItem(key, std::to_string(key));
    }
    for (const int32_t key : {0, 1, 65, 66, 67, 100})
        EXPECT_EQ(table[key], std::to_string(key));
    // These keys lie right beside the runs 0 to 1, 65 to 67 and 100, where an error of one would
    // show.
    for (const int32_t key : {-1, 2, 64, 68, 99, 101})
    {
        EXPECT_FALSE(table.TryGetValue(key, item));
        EXPECT_THROW(table[key], base::OutOfRangeError);
    }
    // BufferIndex is the number of items in the runs before: the run from 65 starts at 2, after
    // the items 0 and 1.
    EXPECT_EQ(engine::ToJson(table).substr(0, 120),
              R"({"m_arraySpans":[{"Start":0,"Count":2,"BufferIndex":0},{"Start":65,"Count":3,"BufferIndex":2},)"
              R"({"Start":100,"Count":1,"Bu)");
    // Opening a scope empties the table, even if nothing is added.
    table.GetPopulatorScope();
    EXPECT_FALSE(table.TryGetValue(65, item));
}

TEST(PlatformSpecificCollection, GivesTheFirstListOfTheRunningPlatform)
{
    auto collection = engine::FromJson<PlatformSpecificCollection<int32_t>>(
        R"({"AllPlatformCollections": [{"TargetPlatform": "PS4", "CollectionElements": [1]},
                                       {"TargetPlatform": "Android", "CollectionElements": [2]},
                                       {"TargetPlatform": "Android", "CollectionElements": [3]}]})");
    collection.GetCurrentPlatformEntries()->push_back(4);
    EXPECT_EQ(*collection.GetCurrentPlatformEntries(), (std::vector<int32_t>{2, 4}));
    collection.AllPlatformCollections.resize(1);
    // No list is left for the running platform, so the 5 goes into an empty list that does not
    // keep it.
    collection.GetCurrentPlatformEntries()->push_back(5);
    EXPECT_TRUE(collection.GetCurrentPlatformEntries()->empty());
}

TEST(ListPool, HandsOutTheListReleasedLastAndEmpty)
{
    std::vector<char>* lists[] = {&ListPool<char>::Get(), &ListPool<char>::Get()};
    ASSERT_NE(lists[0], lists[1]);
    lists[0]->resize(100);
    ListPool<char>::Release(*lists[1]);
    ListPool<char>::Release(*lists[0]);

    int32_t errors = 0;
    const int listener = engine::Log::AddListener(engine::Log::Thread::Any, [&](const engine::LogLine&) { ++errors; });
    // A list released twice is reported and not stored again; otherwise it would be handed to two
    // users, and the Get below would not give the other list.
    ListPool<char>::Release(*lists[0]);
    engine::Log::RemoveListener(listener);
    EXPECT_EQ(errors, 1);

    {
        ListPoolScope<char> unused;
        ListPoolScope<char> scope;
        // The scope declared first has not taken a list, since a scope fetches one when List is
        // first called. The list comes back cleared but with its memory kept.
        EXPECT_EQ(&scope.List(), lists[0]);
        EXPECT_TRUE(scope.List().empty());
        EXPECT_GE(scope.List().capacity(), 100u);
        EXPECT_EQ(&ListPool<char>::Get(), lists[1]);
    }
    EXPECT_EQ(&ListPool<char>::Get(), lists[0]);
}

TEST(Core2ObjectPool, CountsWhatItMade)
{
    std::string calls;
    Core2ObjectPool<int32_t> pool([&](int32_t&) { calls += 'g'; }, [&](int32_t&) { calls += 'r'; });
    int32_t& first = pool.Get();
    // Packs three counts into one number: 110 means one made, one in use, none waiting.
    EXPECT_EQ(pool.countAll() * 100 + pool.countActive() * 10 + pool.countInactive(), 110);
    pool.Release(first);
    EXPECT_EQ(pool.countAll() * 100 + pool.countActive() * 10 + pool.countInactive(), 101);
    EXPECT_EQ(&pool.Get(), &first);
    pool.Get();
    EXPECT_EQ(pool.countAll(), 2);
    EXPECT_EQ(calls, "grgg");
}
