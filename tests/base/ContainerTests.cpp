#include "base/Math.h"
#include "base/OrderedMap.h"
#include "base/Sort.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdint>

using namespace base;
using testing::ElementsAre;

namespace
{

std::vector<std::string> KeysOf(const OrderedMap<std::string, int>& map)
{
    std::vector<std::string> keys;
    for (const auto& [key, value] : map)
        keys.push_back(key);
    return keys;
}

TEST(OrderedMap, RemembersItsOrder)
{
    OrderedMap<std::string, int> map{{"a", 1}, {"b", 2}, {"c", 3}, {"d", 4}};
    map.Set("b", 20);
    EXPECT_THAT(KeysOf(map), ElementsAre("a", "b", "c", "d"));
    EXPECT_EQ(map.At("b"), 20);

    map.Remove("a");
    map.Remove("c");
    EXPECT_THAT(KeysOf(map), ElementsAre("b", "d"));
    map["e"] = 5;
    map.Add("f", 6);
    map.Add("g", 7);
    EXPECT_THAT(KeysOf(map), ElementsAre("f", "b", "e", "d", "g"));
    EXPECT_EQ(map.size(), 5u);
}

TEST(OrderedMap, TellsMissingAndRepeatedKeys)
{
    OrderedMap<std::string, int> map{{"a", 1}};
    EXPECT_THROW(map.Add("a", 2), DuplicateKeyError);
    EXPECT_THROW(map.At("b"), KeyNotFoundError);
    EXPECT_FALSE(map.Remove("b"));
    EXPECT_EQ(map.Find("b"), nullptr);
    EXPECT_EQ(map.At("a"), 1);
}

TEST(OrderedMap, CopiesStandAlone)
{
    OrderedMap<std::string, int> map{{"a", 1}, {"b", 2}};
    OrderedMap<std::string, int> copy;
    copy = map;
    map.Remove("a");
    copy["b"] = 3;
    EXPECT_THAT(KeysOf(copy), ElementsAre("a", "b"));
    EXPECT_EQ(map.At("b"), 2);
}

TEST(StableSort, KeepsEqualItemsInOrder)
{
    std::vector<std::pair<int, int>> items;
    for (int i = 0; i < 101; ++i)
        items.emplace_back(i * 37 % 10, i);
    StableSort(items, [](const auto& a, const auto& b) { return a.first < b.first; });
    EXPECT_TRUE(std::ranges::is_sorted(items));
}

TEST(StableSort, SurvivesComparisonsThatAreNoOrder)
{
    std::vector<int> items;
    for (int i = 0; i < 1000; ++i)
        items.push_back(i);
    uint32_t random = 1;
    StableSort(items, [&](int, int) { return (random = random * 1664525 + 1013904223) >> 31 != 0; });
    StableSort(items, [](int, int) { return true; });
    StableSort(items);
    for (int i = 0; i < 1000; ++i)
        ASSERT_EQ(items[i], i);
}

TEST(Math, RoundsHalfToEven)
{
    EXPECT_EQ(RoundHalfEven(2.5f), 2.0f);
    EXPECT_EQ(RoundHalfEven(-3.5), -4.0);
    EXPECT_EQ(RoundHalfEven(0.125, 2), 0.12);
    EXPECT_EQ(RoundHalfEven(1e300, 2), 1e300);
    EXPECT_THROW(RoundHalfEven(1.0, 16), OutOfRangeError);
    EXPECT_EQ(RoundToInt(3.5f), 4);
    EXPECT_EQ(RoundToInt(3e10), INT32_MIN);
}

} // namespace
