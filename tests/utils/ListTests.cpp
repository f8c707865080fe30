/*
 * Tests the list helpers for removing, sorting, resizing and reading. The Fast removals give up
 * the order by filling a gap with the last item, while Exclude keeps it. Indexes out of range,
 * negative sizes and empty lists are accepted and lead to no change, an empty list or a default
 * value. The last test needs the engine, as it switches scene objects through a list of handles.
 */
#include "engine/Probe.h"
#include "utils/collections/ListExtensions.h"

#include <gtest/gtest.h>

#include <string>

namespace
{

using Texts = std::vector<std::string>;

TEST(ListUtils, FastRemovalMovesTheLastItemIntoTheGap)
{
    Texts list{"A", "B", "C"};
    // C moves to index 0, which leaves C, B. Further down "X" isn't found and, with one item left,
    // -1 and 1 are both out of range, so those calls change nothing.
    ListUtils::FastErase(list, 0);
    EXPECT_EQ(list, (Texts{"C", "B"}));
    ListUtils::FastErase(list, "B");
    ListUtils::FastErase(list, "X");
    ListUtils::FastEraseAt(list, -1);
    ListUtils::FastEraseAt(list, 1);
    EXPECT_EQ(list, (Texts{"C"}));
}

TEST(ListUtils, ExcludesWithOrWithoutOrder)
{
    const Texts exclusions{"A"};
    Texts ordered{"A", "B", "A", "C"}, fast = ordered;
    ListUtils::Exclude(ordered, exclusions);
    EXPECT_EQ(ordered, (Texts{"B", "C"}));
    // The last item fills each gap, so C ends up in front of B.
    ListUtils::FastExclude(fast, exclusions);
    EXPECT_EQ(fast, (Texts{"C", "B"}));
}

TEST(ListUtils, RemovesOnTheWayFromTheEnd)
{
    Texts list{"A", "B", "C", "D"};
    std::string asked;
    // On the way from the end, an item that fills a gap has been asked already. D is last and just
    // goes, C stays, and C then takes the place of B, so no item is asked twice or missed.
    ListUtils::FastRemoveAll(list, [&](const std::string& item) {
        asked += item;
        return item == "B" || item == "D";
    });
    EXPECT_EQ(asked, "DCBA");
    EXPECT_EQ(list, (Texts{"A", "C"}));

    Texts empty;
    EXPECT_EQ(ListUtils::FastRemoveScope(empty).GetNext(), nullptr);
}

TEST(ListUtils, SortsWithoutMixingEqualItems)
{
    std::vector<std::pair<int, char>> list{{1, 'x'}, {0, 'y'}, {1, 'z'}, {0, 'w'}};
    // The sign of the result decides. Equal keys keep their order, y before w and x before z.
    ListUtils::InsertionSort(list, [](const auto& a, const auto& b) { return a.first - b.first; });
    EXPECT_EQ(list, (std::vector<std::pair<int, char>>{{0, 'y'}, {0, 'w'}, {1, 'x'}, {1, 'z'}}));
}

TEST(ListUtils, GrowsByNewItems)
{
    std::vector<std::unique_ptr<int>> list;
    ListUtils::Resize(list, 2);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(*list[1], 0);
    ListUtils::Resize(list, -1);
    EXPECT_TRUE(list.empty());

    *list.emplace_back(std::make_unique<int>(7));
    // The new items are separate copies of the last one, so the values agree while the pointers
    // differ.
    ExtensionMethods::ResizeCloneableItemList(list, 3);
    EXPECT_EQ(*list[2], 7);
    EXPECT_NE(list[1], list[2]);

    std::vector<int> numbers{7};
    ExtensionMethods::ResizeValueTypeList(numbers, 3);
    EXPECT_EQ(numbers, (std::vector{7, 7, 7}));
    ExtensionMethods::ResizeValueTypeList(numbers, -5);
    // The call before emptied the list, which leaves no last item to repeat, so the new values are
    // 0.
    ExtensionMethods::ResizeValueTypeList(numbers, 2);
    EXPECT_EQ(numbers, (std::vector{0, 0}));
}

TEST(ListUtils, KeepsTheMemoryOfRawLists)
{
    ListUtils::RawList<engine::Vector3> vertices;
    ListUtils::FastResize(vertices, 1);
    EXPECT_EQ(vertices.capacity(), 4u);
    ListUtils::FastResize(vertices, 3);
    ListUtils::GetBackingArray(vertices)[2] = {1.0f, 2.0f, 3.0f};
    ListUtils::FastResize(vertices, 0);
    // Three items fit the capacity of 4, so the memory is kept and the old values show again. Code
    // that grows a raw list must write the new items before it reads them.
    ListUtils::FastResize(vertices, 3);
    EXPECT_EQ(vertices[2], engine::Vector3(1.0f, 2.0f, 3.0f));

    // The capacity grows to the larger of its double and the minimum: 20 for 11, 30 for 30. A
    // minimum of 5 is met already and changes nothing.
    for (const auto& [capacity, minimum, grown] :
         {std::tuple(10, 11, 20), std::tuple(10, 30, 30), std::tuple(10, 5, 10)})
    {
        std::vector<int> list;
        list.reserve(size_t(capacity));
        ListUtils::EnsureCapacity(list, minimum);
        EXPECT_EQ(list.capacity(), size_t(grown));
    }
}

TEST(ListUtils, GivesTheDefaultOfEmptyLists)
{
    std::vector<int> list;
    EXPECT_EQ(ListUtils::First(list), 0);
    EXPECT_EQ(ExtensionMethods::Back(list), 0);
    EXPECT_EQ(ExtensionMethods::Pop(list), 0);
    // A count of -1 adds nothing; the next call adds 3 twice.
    ExtensionMethods::Add(list, 3, -1);
    ExtensionMethods::Add(list, 3, 2);
    ListUtils::AddIfNotExist(list, 3);
    ListUtils::AddIfNotExist(list, 4);
    EXPECT_EQ(ExtensionMethods::Pop(list), 4);
    EXPECT_EQ(list, (std::vector{3, 3}));
}

class ListsOfObjects : public engine::test::EngineTest
{};

TEST_F(ListsOfObjects, SwitchOnlyWhatIsThere)
{
    engine::test::Probe* first = MakeProbe("First");
    engine::test::Probe* gone = MakeProbe("Gone");
    // The list holds a null and, after DestroyNow, a handle to a destroyed object. SetActive has
    // to pass over both and still reach the last probe.
    std::vector<engine::Ref<engine::test::Probe>> probes{first, nullptr, gone, MakeProbe("Last")};
    engine::DestroyNow(gone->GetObject());
    ListUtils::SetActive(probes, false);
    EXPECT_FALSE(first->GetObject()->ActiveSelf());
    ListUtils::SetActive(std::vector{first->GetObject()}, true);
    EXPECT_TRUE(first->GetObject()->ActiveSelf());
    EXPECT_FALSE(probes[3]->GetObject()->ActiveSelf());
}

} // namespace
