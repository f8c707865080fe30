/*
 * Kills a writing process again and again and compares what is left with a model, then cuts a
 * journal at many lengths and loads each piece. Every change has a number and the content follows
 * from that number alone, so the largest number found in the store tells how far it got, and Plain
 * can replay up to there. The child reports through shared memory what it made and flushed; the
 * parent kills it, examines the files and disposes the store before it forks again.
 */
#include "SaveFolder.h"
#include "engine/time/Clock.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <map>
#include <optional>
#include <random>
#include <sched.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>

namespace Brenzo::Core::Storage
{

namespace
{

/// The same endless sequence of changes, made to plain containers and to the store.
struct Plain
{
    std::map<std::string, int> singles;
    std::vector<int> list;
    std::map<std::string, int> dictionary;
    int last = 0;

    // Only goes forward; a lower target changes nothing. Change 3 sets "single 3", 4 sets "4" in
    // the dictionary, 5 joins the list. The list starts afresh at 2, 602, 1202 and so on, where
    // the number leaves 2 when divided by 200 and by 3.
    void GoOnTo(int change)
    {
        while (last < change)
        {
            ++last;
            if (last % 3 == 0)
                singles["single " + std::to_string(last % 100)] = last;
            else if (last % 3 == 1)
                dictionary[std::to_string(last % 20)] = last;
            else if (last % 200 == 2)
                list = {last};
            else
                list.push_back(last);
        }
    }
};

// Has to match Plain::GoOnTo branch by branch. Only here may a container be missing: change 1
// finds no dictionary in a new store and creates it.
void ChangeStore(int change)
{
    const auto list = KeyValueStorage::TryGetKeyValue<ListValue>("list");
    const auto dictionary = KeyValueStorage::TryGetKeyValue<DictionaryValue>("dictionary");
    if (change % 3 == 0)
        KeyValueStorage::SetValue("single " + std::to_string(change % 100), change);
    else if (change % 3 == 1 && !dictionary)
        KeyValueStorage::SetDictionary("dictionary", {{std::to_string(change % 20), change}});
    else if (change % 3 == 1)
        dictionary->Set(std::to_string(change % 20), change);
    else if (change % 200 == 2 || !list)
        KeyValueStorage::SetList("list", {change});
    else
        list->Add(change);
}

// Nothing has overwritten the newest change yet, so the largest number is the last change: 3 as a
// single, 4 in the dictionary and 5 in the list give 5. An empty store gives 0.
Plain ReadStore()
{
    Plain content;
    for (const auto& [key, holder] : KeyValueStorage::GetKeySpace())
        if (const auto single = std::dynamic_pointer_cast<SingleValue>(holder))
            content.last = std::max(content.last, content.singles[std::string(key)] = single->Get());
    if (const auto list = KeyValueStorage::TryGetKeyValue<ListValue>("list"))
        content.list.assign(list->begin(), list->end());
    if (const auto dictionary = KeyValueStorage::TryGetKeyValue<DictionaryValue>("dictionary"))
        for (const auto& [key, value] : *dictionary)
            content.last = std::max(content.last, content.dictionary[key] = value);
    if (!content.list.empty())
        content.last = std::max(content.last, content.list.back());
    return content;
}

/// What the writing process tells before it dies.
struct Progress
{
    std::atomic<int> made = 0;
    // Set after Flush has returned true, so a kill in between leaves it too low, never too high.
    std::atomic<int> flushed = 0;
};

/// Plays on and on. It stops itself before the given operation on files, where its killer finds it.
[[noreturn]] void WriteUntilKilled(Progress& progress, unsigned seed, int stopAtOperation)
{
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    // Counts from before the first read, so the stop may also fall into loading. With 5 it stops
    // before the sixth operation; -1 starts below zero and does not stop it.
    File::s_onOperation = [&](File::Operation, const std::string&) {
        if (stopAtOperation-- == 0)
            raise(SIGSTOP);
    };
    std::mt19937 random(seed);
    // Changes lost with the last process are made again under the same numbers.
    for (int change = ReadStore().last + 1;; ++change)
    {
        ++engine::Clock::State().frame;
        ChangeStore(change);
        progress.made = change;
        if (random() % 16 == 0 && KeyValueStorage::Flush())
            progress.flushed = change;
        if (random() % 256 == 0)
            Pause();
    }
}

} // namespace

TEST(LongKill, LosesNothingThatWasFlushed)
{
    const SaveFolder folder;
    void* shared = mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    Progress& progress = *new (shared) Progress;
    std::mt19937 random(11);
    Plain expected;
    int inAppend = 0;
    int inCompaction = 0;
    int betweenMoves = 0;
    for (int kill = 0; kill < 400; ++kill)
    {
        const bool stopsItself = kill % 2 == 0;
        const int stopAtOperation = stopsItself ? static_cast<int>(random() % 60) : -1;
        const int killAt = progress.made + static_cast<int>(random() % 800);
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0)
            WriteUntilKilled(progress, random(), stopAtOperation);
        if (stopsItself)
            waitpid(child, nullptr, WUNTRACED);
        else
            while (progress.made < killAt)
                sched_yield();
        ::kill(child, SIGKILL);
        // Waits until the child is gone, so that it cannot write while the files are examined.
        waitpid(child, nullptr, 0);

        // Decided before ReadStore, which opens the store and may change the files.
        if (!File::Exists(folder.Journal()) && File::Exists(folder.Previous()))
            ++betweenMoves;
        else if (File::Exists(folder.Backup()))
            ++inCompaction;
        else
            ++inAppend;

        if (random() % 3 == 0)
            continue; // the next process finds what this one left
        const Plain found = ReadStore();
        ASSERT_FALSE(KeyValueStorage::WasFoundDamaged()) << "after kill " << kill;
        ASSERT_GE(found.last, progress.flushed);
        expected.GoOnTo(found.last);
        ASSERT_EQ(found.singles, expected.singles) << "after kill " << kill;
        ASSERT_EQ(found.list, expected.list) << "after kill " << kill;
        ASSERT_EQ(found.dictionary, expected.dictionary) << "after kill " << kill;
        // An open store would be inherited by the next child through fork.
        KeyValueStorage::Dispose();
    }
    munmap(shared, sizeof(Progress));
    std::printf("killed while appending %d, compacting %d, between the moves %d times; %d changes\n", inAppend,
                inCompaction, betweenMoves, expected.last);
    EXPECT_GT(inAppend, 0);
    EXPECT_GT(inCompaction, 0);
    EXPECT_GT(betweenMoves, 0);
}

/// Killed at any write, or in the middle of one, the game has paid exactly what it noted, whatever the buffer held
/// before and whoever flushes. Nor does it tell the player of a damaged save.
TEST(Kill, PartsNoPrizeFromItsNote)
{
    const SaveFolder folder;
    KeyValueStorage::Instance();
    std::vector<std::string> saves;
    File::s_onOperation = [&](File::Operation, const std::string&) {
        const std::string save = ReadFile(folder.Journal());
        constexpr size_t BytesBetweenCuts = 61;
        // From a save of 1000 bytes to one of 1200 this adds cuts at 1001, 1062, 1123 and 1184,
        // then the whole. The first save has none before it and is only taken whole.
        for (size_t cut = saves.empty() ? save.size() : saves.back().size() + 1; cut < save.size();
             cut += BytesBetweenCuts)
            saves.push_back(save.substr(0, cut));
        saves.push_back(save);
    };
    for (int prize = 1; prize <= 400; ++prize)
    {
        ++engine::Clock::State().frame;
        std::optional<KeyValueStorage::OneFlush> together;
        if (prize % 70 == 0)
            together.emplace();
        KeyValueStorage::SetValue("paid", prize);
        // Falls between the two halves: while together lives, this must not bring "paid" to the
        // file without "noted".
        if (together)
            KeyValueStorage::Flush();
        KeyValueStorage::SetValue("noted", prize);
    }
    File::s_onOperation = nullptr;
    EXPECT_GT(saves.size(), 500u) << "without a flush, too, little is lost";
    for (const std::string& save : saves)
    {
        folder.Clear();
        WriteFile(folder.Journal(), save);
        Restart();
        // A cut between the two entries must drop "paid" as well; before the first prize both read
        // 0.
        ASSERT_EQ(KeyValueStorage::GetValue("paid", 0), KeyValueStorage::GetValue("noted", 0)) << save.size();
        ASSERT_FALSE(KeyValueStorage::WasFoundDamaged()) << save.size();
    }
}

} // namespace Brenzo::Core::Storage
