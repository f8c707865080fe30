/*
 * Checks that the map keeps its entries in order while keys are appended, joined, overwritten and
 * removed. The first test fills it through Append and Settle, the second through random calls of
 * Set and Remove, mirrored in a plain list that serves as the model.
 */
#include "base/OrderedMap.h"

#include <gtest/gtest.h>

#include <random>

using namespace base;

namespace
{

std::string OrderOf(const OrderedMap<std::string, int>& map)
{
    std::string order;
    for (const auto& [key, value] : map)
        order += key + std::to_string(value) + " ";
    return order;
}

} // namespace

TEST(OrderedMap, JoinsAppendedKeys)
{
    for (const int others : {0, 20})
    {
        OrderedMap<std::string, int> map;
        // The right side is evaluated first, so the values are 0 to 4, as the size still counts
        // repeated keys. Settle then joins them: each key keeps its first place and its last
        // value, which makes a2 b4 c3.
        for (const char* key : {"a", "b", "a", "c", "b"})
            map.Append(key) = static_cast<int>(map.size());
        for (int i = 0; i < others; ++i)
            map.Append("other" + std::to_string(i)) = i;
        map.Settle();
        EXPECT_EQ(OrderOf(map).substr(0, 9), "a2 b4 c3 ");
        EXPECT_EQ(map.size(), 3u + others);
        map.Set("d", 9);
        EXPECT_EQ(map.At("d") + map.At("b"), 13);
    }
}

TEST(OrderedMap, AgreesWithAPlainListThroughManyChanges)
{
    using Entry = std::pair<int64_t, int>;
    std::mt19937 random(5);
    for (const uint32_t keys : {12u, 300u})
    {
        OrderedMap<int64_t, int> map;
        std::vector<std::optional<Entry>> places;
        std::vector<size_t> freed;
        for (int step = 0; step < 20'000; ++step)
        {
            // Multiples of 4096 agree in their lowest twelve bits, which is hard on a table that
            // picks its slots by those.
            const int64_t key = static_cast<int64_t>(random() % keys) * 4096;
            const auto present =
                std::ranges::find_if(places, [key](const auto& entry) { return entry && entry->first == key; });
            if (random() % 2 == 0)
            {
                map.Set(key, step);
                if (present != places.end())
                    (*present)->second = step;
                else if (freed.empty())
                    places.emplace_back(Entry(key, step));
                else
                {
                    // A new key takes the place that was freed last, so the list of free places
                    // works as a stack.
                    places[freed.back()] = Entry(key, step);
                    freed.pop_back();
                }
                continue;
            }
            ASSERT_EQ(map.Remove(key), present != places.end());
            if (present != places.end())
            {
                freed.push_back(static_cast<size_t>(present - places.begin()));
                present->reset();
            }
        }
        // Gaps are not visited when iterating over the map, so the model drops its own before the
        // two are compared in order.
        std::erase(places, std::nullopt);
        ASSERT_EQ(map.size(), places.size());
        size_t at = 0;
        for (const auto& [key, value] : map)
        {
            EXPECT_EQ(Entry(key, value), places[at++]);
            EXPECT_EQ(map.At(key), value);
        }
    }
}
