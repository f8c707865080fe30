/*
 * Changes the key-value store through its static calls and through the holders that they return,
 * and checks that memory and files agree. The tests share one static store, so they begin with a
 * SaveFolder that gives them fresh files and closes the store at the end. Where a change has to
 * last, the test takes Describe, calls Restart and compares. One test does so with thousands of
 * pseudo-random changes; the others pin down single rules.
 */
#include "SaveFolder.h"
#include "base/Errors.h"

#include <gtest/gtest.h>

#include <random>

namespace Brenzo::Core::Storage
{

TEST(Store, GivesWhatItWasGiven)
{
    const SaveFolder folder;
    KeyValueStorage::SetValue("level", 7);
    KeyValueStorage::SetList("list", {1, 2, 3});
    EXPECT_EQ(KeyValueStorage::GetValue("level", 0), 7);
    EXPECT_EQ(KeyValueStorage::GetValue("missing", "default"), Value("default"));
    // A key that holds a list counts as missing for a single value, so the default comes back.
    EXPECT_EQ(KeyValueStorage::GetValue("list", -1), -1);
    EXPECT_EQ(KeyValueStorage::TryGetValue<int32_t>("level"), 7);
    // TryGetValue does not convert: the 7 was stored as an int32, so asking for an int64 gives
    // nothing, although the number would fit.
    EXPECT_EQ(KeyValueStorage::TryGetValue<int64_t>("level"), std::nullopt);
    EXPECT_EQ(KeyValueStorage::TryGetKeyValue<DictionaryValue>("list"), nullptr);

    KeyValueStorage::SetDictionary("map", base::OrderedMap<std::string, int>{{"a", 1}, {"b", 2}});
    const auto map = KeyValueStorage::TryGetKeyValue<DictionaryValue>("map");
    EXPECT_EQ(map->TryGetValue<int32_t>("b"), 2);
    EXPECT_EQ(map->TryGetValue<int64_t>("b"), std::nullopt);
    // With a value given, Remove takes the entry away only if it holds that value. "b" holds 2, so
    // the call with 1 leaves it in place for the next one.
    EXPECT_FALSE(map->Remove("b", 1));
    EXPECT_TRUE(map->Remove("b", 2));
    EXPECT_EQ(map->Get("b"), nullptr);
}

TEST(Store, RefusesBadChangesBeforeWritingThem)
{
    const SaveFolder folder;
    const auto list = KeyValueStorage::SetList("list", {10, 20, 30});
    const auto map = KeyValueStorage::SetDictionary("map", {{"a", 1}});
    // Set shifts the later elements back here instead of replacing one: the list becomes 10, 99,
    // 20, 30, as the text at the end confirms. With four elements, Insert accepts indices up to 4
    // and RemoveAt up to 3, so the 5 and the 4 below lie just outside.
    list->Set(1, 99);
    EXPECT_THROW(list->Insert(5, 0), base::OutOfRangeError);
    EXPECT_THROW(list->Insert(-1, 0), base::OutOfRangeError);
    EXPECT_THROW(list->RemoveAt(4), base::OutOfRangeError);
    EXPECT_THROW(map->Add("a", 2), base::DuplicateKeyError);
    // The same key with the same value is no conflict and changes nothing; only a different value
    // counts as a duplicate.
    EXPECT_NO_THROW(map->Add("a", 1));
    EXPECT_THROW(KeyValueStorage::SetDictionary("twice", {{"a", 1}, {"a", 2}}), base::DuplicateKeyError);
    // Comes after the refused calls, so it would be lost in the restart if one of them had left
    // something unreadable in front of it.
    KeyValueStorage::SetValue("last", true);

    Restart(); // a bad command in the journal would end the replay there
    EXPECT_EQ(Describe(), "last = 3:True\nlist = [9:10] [9:99] [9:20] [9:30]\nmap = {a 9:1}\n");
}

TEST(Store, ForgetsHoldersThatLostTheirKey)
{
    const SaveFolder folder;
    const auto replaced = KeyValueStorage::SetValue("a", 1);
    const auto removed = KeyValueStorage::SetList("b", {1});
    const auto cleared = KeyValueStorage::SetDictionary("c", {{"x", 1}});
    KeyValueStorage::SetValue("a", 2);
    removed->Remove();
    KeyValueStorage::Clear();
    KeyValueStorage::SetValue("a", 3);
    KeyValueStorage::SetList("b", {3});
    KeyValueStorage::SetDictionary("c", {{"x", 3}});
    const std::string expected = Describe();

    // The old holders still work as plain objects, which is why the removed list counts two
    // elements, 1 and 99. Their keys now belong to new holders, so neither the store nor its files
    // may take up these changes.
    replaced->Set(99);
    removed->Add(99);
    cleared->Set("x", 99);
    EXPECT_EQ(removed->Count(), 2u);
    EXPECT_EQ(Describe(), expected);
    Restart();
    EXPECT_EQ(Describe(), expected);
}

TEST(Store, GoesThroughItsKeysInOrder)
{
    const SaveFolder folder;
    for (const char* key : {"b", "c", "e", "a"})
        KeyValueStorage::SetValue(key, 1);
    KeyValueStorage::Remove("b");
    EXPECT_EQ(Describe(), "a = 9:1\nc = 9:1\ne = 9:1\n");
    // The new key has to land between c and e, not at the end and not in the place that b left.
    KeyValueStorage::SetValue("d", 1);
    EXPECT_EQ(Describe(), "a = 9:1\nc = 9:1\nd = 9:1\ne = 9:1\n");
}

/// Any mix of changes, restarts and pauses gives the same store as without them.
TEST(Store, ComesBackAfterAnyChanges)
{
    const SaveFolder folder;
    // The fixed seed repeats the same changes on each run of a build, so the round that a failure
    // names can be reached again.
    std::mt19937 random(7);
    const auto pick = [&](int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); };
    const auto makeValue = [&]() -> Value {
        switch (pick(5))
        {
        case 0:
            return "text " + std::to_string(pick(4));
        case 1:
            return std::string(static_cast<size_t>(pick(9000)), 'x');
        case 2:
            return pick(100) / 8.0;
        // Two of the five picks end here. Such a small range of numbers lets
        // list->Remove(makeValue()) meet an element that is really there from time to time.
        default:
            return pick(4);
        }
    };
    for (int round = 0; round < 4000; ++round)
    {
        const std::string key = "key " + std::to_string(pick(12));
        const std::string entryKey = std::to_string(pick(6));
        const auto list = KeyValueStorage::TryGetKeyValue<ListValue>(key);
        const auto map = KeyValueStorage::TryGetKeyValue<DictionaryValue>(key);
        // What the number means depends on what the key holds. For a list, 4 to 11 insert, 12 to
        // 15 remove by value, 16 to 19 remove by index, 20 to 27 add and 28 or 29 clear; an empty
        // list gets an add in place of the removal by index. For a dictionary, 4 to 15 set and 16
        // to 27 remove. Clear for the whole store comes about once in 600 rounds, so that it has
        // time to fill.
        const int action = pick(30);
        if (action == 0)
            KeyValueStorage::SetList(key, {makeValue(), makeValue()});
        else if (action == 1)
            KeyValueStorage::SetDictionary(key, {{"0", makeValue()}, {"1", makeValue()}});
        else if (action == 2)
            KeyValueStorage::Remove(key);
        else if (action == 3)
            pick(20) == 0 ? KeyValueStorage::Clear() : Pause();
        else if (list && action < 12)
            list->Insert(pick(static_cast<int>(list->Count()) + 1), makeValue());
        else if (list && action < 16)
            list->Remove(makeValue());
        else if (list && action < 20 && list->Count() > 0)
            list->RemoveAt(pick(static_cast<int>(list->Count())));
        else if (list && action < 28)
            list->Add(makeValue());
        else if (map && action < 16)
            map->Set(entryKey, makeValue());
        else if (map && action < 28)
            map->Remove(entryKey);
        else if (list)
            list->Clear();
        else if (map)
            map->Clear();
        else
            KeyValueStorage::SetValue(key, makeValue());

        if (round % 100 == 0)
        {
            const std::string before = Describe();
            Restart();
            ASSERT_EQ(Describe(), before) << "in round " << round;
        }
    }
}

TEST(Store, KeepsASaveForEachProfile)
{
    const SaveFolder folder;
    std::string profile;
    // The callback reads the local variable by reference, so assigning to it changes the profile
    // that the next CreateAndInitialiseJournal finds. It has to be taken out again at the end,
    // before that variable goes.
    KeyValueStorage::SetProfileFilePath([&] { return profile; });
    KeyValueStorage::SetValue("owner", "nobody");
    // The first visits to cv_1 and ../cv_2 find no owner and write one. The second visit to cv_1
    // and the return to the empty name find theirs, so "nobody" must still be there after the
    // loop.
    for (const char* next : {"cv_1", "../cv_2", "cv_1", ""})
    {
        const std::string before = profile;
        profile = next;
        KeyValueStorage::Instance().CreateAndInitialiseJournal(); // what the old profile did not flush is kept
        if (!KeyValueStorage::Contains("owner"))
            KeyValueStorage::SetValue("owner", next);
    }
    EXPECT_EQ(KeyValueStorage::GetValue("owner", ""), "nobody");
    profile = "cv_1";
    KeyValueStorage::Instance().CreateAndInitialiseJournal();
    EXPECT_EQ(KeyValueStorage::GetValue("owner", ""), "cv_1");
    EXPECT_TRUE(File::Exists(folder.Path() + "/cv_1.storage"));
    // The slash of the profile name is written as %2F, which keeps the file inside the folder
    // instead of one level above it.
    EXPECT_TRUE(File::Exists(folder.Path() + "/..%2Fcv_2.storage"));
    KeyValueStorage::SetProfileFilePath(nullptr);
}

} // namespace Brenzo::Core::Storage
