// How fast the save takes changes, and how long a player waits for it at the start.

#include "Target.h"
#include "core/platform/StorageFolders.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"
#include "engine/time/Clock.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

using namespace Brenzo::Core::Storage;

namespace
{

const std::filesystem::path Folder = std::filesystem::temp_directory_path() / "cold-mile-bench-storage";
constexpr size_t JournalSize = 10'000'000;
// Odd, so that the median is a measured round: the sixth of eleven, with five on either side.
constexpr int Rounds = 11;

struct Seconds
{
    double best;
    double median;
};

// Only the action is timed; prepare runs before the clock starts, in each round anew, so that no
// round profits from the one before.
template <typename Prepare, typename Action>
Seconds Measure(Prepare prepare, Action action)
{
    std::vector<double> rounds;
    for (int round = 0; round < Rounds; ++round)
    {
        prepare();
        const auto begin = std::chrono::steady_clock::now();
        action();
        rounds.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    }
    std::ranges::sort(rounds);
    return {rounds.front(), rounds[Rounds / 2]};
}

std::vector<std::string> MakeKeys(int count)
{
    std::vector<std::string> keys;
    // Counting from 100'000 keeps the keys equally long, up to 900'000 of them, so that runs with
    // different numbers of keys compare.
    for (int i = 0; i < count; ++i)
        keys.push_back("WeaponLevel_" + std::to_string(100'000 + i));
    return keys;
}

// The storage is disposed of before its files are deleted, and then opened again on the empty
// folder.
void BeginEmptySave()
{
    KeyValueStorage::Dispose();
    std::filesystem::remove_all(Folder);
    KeyValueStorage::Instance();
}

void MeasureChanges(int keyCount)
{
    const std::vector<std::string> keys = MakeKeys(keyCount);
    const auto fill = [&] {
        BeginEmptySave();
        for (const std::string& key : keys)
            KeyValueStorage::SetValue(key, 0);
    };
    constexpr int Changes = 1'000'000;
    constexpr int ChangesOfAFrame = 100;
    const Seconds seconds = Measure(fill, [&] {
        for (int i = 0; i < Changes; ++i)
        {
            // 7919 is prime and divides neither number of keys, so the walk touches each key once
            // before it repeats: with 1,000 keys it goes 0, 919, 838. The cast comes first because
            // the product grows to nearly 8 billion, too much for an int.
            KeyValueStorage::SetValue(keys[static_cast<size_t>(i) * 7919 % keys.size()], i);
            if (i % ChangesOfAFrame == 0)
                ++engine::Clock::State().frame; // what fills the buffer is written in the next one
        }
        // Inside the timed part, so that changes still waiting in the buffer are paid for too.
        KeyValueStorage::Flush();
    });
    std::printf("changes to %6d keys:         best %5.2f, median %5.2f million a second\n", keyCount,
                Changes / seconds.best / 1e6, Changes / seconds.median / 1e6);
    TellTarget("changes to " + std::to_string(keyCount) + " keys of the save", Changes / seconds.median / 1e6,
               AtLeast(2), "million/s");
}

void MeasureOpening(int keyCount)
{
    BeginEmptySave();
    const std::vector<std::string> keys = MakeKeys(keyCount);
    const std::string journal = Folder / "shared.storage";
    // Asks for the file's size at every thousandth change only, so the journal may end somewhat
    // above 10 MB. The first question comes before any change, and file_size throws if the journal
    // does not exist by then.
    for (size_t i = 0; i % 1000 != 0 || std::filesystem::file_size(journal) < JournalSize; ++i)
    {
        KeyValueStorage::SetValue(keys[i % keys.size()], static_cast<int>(i));
        KeyValueStorage::Flush();
    }
    KeyValueStorage::Dispose();

    const std::string copy = Folder / "copy";
    std::filesystem::copy_file(journal, copy);
    // Opening may leave the journal smaller, so each round gets the full one back; the storage is
    // closed before its file is replaced.
    const auto bringBack = [&] {
        KeyValueStorage::Dispose();
        std::filesystem::copy_file(copy, journal, std::filesystem::copy_options::overwrite_existing);
    };
    const Seconds seconds = Measure(bringBack, [] { KeyValueStorage::Instance(); });
    std::printf("opening 10 MB with %6d keys: best %5.1f, median %5.1f ms; %.1f MB are left\n", keyCount,
                seconds.best * 1e3, seconds.median * 1e3,
                static_cast<double>(std::filesystem::file_size(journal)) / 1e6);
    TellTarget("opening a save of 10 MB with " + std::to_string(keyCount) + " keys", seconds.median * 1e3, 100, "ms");
}

} // namespace

int main()
{
    engine::Log::SetEcho(false);
    // Has to come before the first use of the storage, which would otherwise not open in the
    // folder that is measured and deleted here.
    platform::StorageFolders::SetCurrent({.persistentData = Folder, .internal = {}, .external = {}});
    for (const int keyCount : {1'000, 10'000})
        MeasureChanges(keyCount);
    for (const int keyCount : {1'000, 10'000, 150'000})
        MeasureOpening(keyCount);
    KeyValueStorage::Dispose();
    std::filesystem::remove_all(Folder);
}
