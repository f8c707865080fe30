#include "SaveFolder.h"
#include "engine/time/Clock.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <csignal>
#include <functional>
#include <sys/resource.h>

namespace Brenzo::Core::Storage
{

namespace
{

/// Remembers what the store held after each change, and which of that a flush has promised to keep.
class Witness
{
public:
    void Change(const std::function<void()>& change)
    {
        ++engine::Clock::State().frame; // between two, a full buffer is written
        Attempt([&] {
            change();
            m_contents.push_back(Describe());
        });
    }
    void Flush()
    {
        Attempt([&] {
            if (KeyValueStorage::Flush())
                m_promised = m_contents.size();
        });
    }

    /// What a crash at this moment must leave at least.
    size_t Promised() const { return m_promised; }
    /// The store may hold more than was promised, but only as it once was.
    void ExpectKept(size_t promised) const
    {
        const std::string content = Describe();
        const auto from = m_contents.begin() + static_cast<ptrdiff_t>(std::max<size_t>(promised, 1) - 1);
        EXPECT_TRUE(std::find(from, m_contents.end(), content) != m_contents.end() ||
                    (promised == 0 && content.empty()))
            << "found:\n"
            << content << "promised:\n"
            << *from;
    }

private:
    static void Attempt(const std::function<void()>& action)
    {
        try
        {
            action();
        }
        catch (const FileError&)
        {
            // Told to the game; what was promised before must still hold.
        }
    }

    std::vector<std::string> m_contents;
    size_t m_promised = 0;
};

/// A short session with everything that touches files in it.
void Play(Witness& witness)
{
    for (int round = 0; round < 2; ++round)
    {
        witness.Change([&] { KeyValueStorage::SetValue("coins", round); });
        witness.Change([&] { KeyValueStorage::SetList("list", {round, 2}); });
        witness.Flush();
        witness.Change([&] { KeyValueStorage::TryGetKeyValue<ListValue>("list")->Add(7); });
        witness.Change([&] { KeyValueStorage::SetValue("long", std::string(5000, 'x')); });
        witness.Change([&] { KeyValueStorage::SetDictionary("map", {{"round", round}}); });
        Pause();
        witness.Change([&] { KeyValueStorage::Remove("coins"); });
        witness.Flush();
        witness.Change([&] { KeyValueStorage::SetValue("late", round); });
    }
}

/// A copy of the save's files, as a crash would leave them.
class CrashImage
{
public:
    explicit CrashImage(const SaveFolder& folder)
    {
        for (const auto& entry : std::filesystem::directory_iterator(folder.Path()))
            m_files.emplace_back(entry.path(), ReadFile(entry.path()));
    }
    void Restore(const SaveFolder& folder) const
    {
        folder.Clear();
        for (const auto& [path, content] : m_files)
            WriteFile(path, content);
    }

private:
    std::vector<std::pair<std::string, std::string>> m_files;
};

} // namespace

TEST(Disk, MayStopAtAnyOperation)
{
    const SaveFolder folder;
    Witness witness;
    std::vector<std::pair<CrashImage, size_t>> crashes;
    File::s_onOperation = [&](File::Operation, const std::string&) {
        crashes.emplace_back(CrashImage(folder), witness.Promised());
    };
    Play(witness);
    File::s_onOperation = nullptr;

    EXPECT_GT(crashes.size(), 20u);
    for (const auto& [image, promised] : crashes)
    {
        image.Restore(folder);
        witness.ExpectKept(promised);
    }
}

TEST(Disk, MayLoseTheWholeFolder)
{
    const SaveFolder folder;
    KeyValueStorage::SetValue("level", 7);
    KeyValueStorage::Flush();
    std::filesystem::remove_all(folder.Path());
    Pause();
    EXPECT_EQ(KeyValueStorage::WriteFailure(), std::nullopt);
    Restart();
    EXPECT_EQ(KeyValueStorage::GetValue("level", 0), 7);
}

TEST(Disk, MayRefuseAnyOperation)
{
    const SaveFolder folder;
    for (const bool isForever : {false, true})
        for (int refused = 0, operations = refused + 1; refused < operations; ++refused)
        {
            SCOPED_TRACE(refused);
            folder.Clear();
            Witness witness;
            witness.Change([] { KeyValueStorage::SetValue("before", 1); });
            witness.Flush();
            KeyValueStorage::Dispose();

            operations = 0;
            File::s_onOperation = [&](File::Operation, const std::string& path) {
                const int operation = operations++;
                if (operation == refused || (isForever && operation > refused))
                    throw FileError("refused: " + path);
            };
            Play(witness);
            if (!isForever)
                witness.Flush(); // once the disk works again, everything can be saved
            const size_t promised = witness.Promised();
            const CrashImage crash(folder);
            const std::string content = isForever ? "" : Describe();
            KeyValueStorage::Dispose();
            File::s_onOperation = nullptr;

            crash.Restore(folder);
            witness.ExpectKept(promised);
            if (!isForever)
            {
                EXPECT_EQ(Describe(), content);
            }
        }
}

/// Files cannot grow beyond a limit while this lives, as on a full disk: the last write comes through in part.
class FullDisk
{
public:
    explicit FullDisk(rlim_t size)
    {
        getrlimit(RLIMIT_FSIZE, &m_before);
        const rlimit limit{size, m_before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &m_before);
        std::signal(SIGXFSZ, m_signal);
    }

private:
    rlimit m_before;
    void (*m_signal)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

TEST(Disk, MayBeFull)
{
    const SaveFolder folder;
    for (rlim_t size = 0; size < 12'000; size = size < 600 ? size + 7 : size + 101)
    {
        SCOPED_TRACE(size);
        folder.Clear();
        Witness witness;
        {
            const FullDisk full(size);
            Play(witness);
        }
        const CrashImage crash(folder);
        const size_t promised = witness.Promised();
        witness.Flush(); // there is room again
        const std::string content = Describe();
        Restart();
        EXPECT_EQ(Describe(), content);
        crash.Restore(folder);
        witness.ExpectKept(promised);
    }
}

/// The two moves that bring a compacted journal into place: when the second fails the first is undone, and when that
/// fails too no new journal may hide the one that the next start must find.
TEST(Disk, MayFailBetweenTheMoves)
{
    const SaveFolder folder;
    KeyValueStorage::SetValue("before", 1);
    KeyValueStorage::Flush();
    for (const int failures : {1, 2})
    {
        int moves = 0;
        auto before = File::Operation::Open;
        File::s_onOperation = [&](File::Operation operation, const std::string&) {
            if (operation == File::Operation::Move && moves == 0)
            {
                EXPECT_EQ(before, File::Operation::Sync); // or a power loss could leave an empty file
            }
            before = operation;
            if (operation == File::Operation::Move && ++moves > 1 && moves <= 1 + failures)
                throw FileError("refused");
        };
        Pause();
        File::s_onOperation = nullptr;
        EXPECT_EQ(File::Exists(folder.Journal()), failures == 1);
        EXPECT_EQ(File::Exists(folder.Previous()), failures == 2);
        const CrashImage crash(folder);
        KeyValueStorage::SetValue("after", failures);
        EXPECT_TRUE(KeyValueStorage::Flush());
        Restart();
        EXPECT_EQ(KeyValueStorage::GetValue("after", 0), failures);
        crash.Restore(folder);
        EXPECT_EQ(KeyValueStorage::GetValue("before", 0), 1);
    }
}

TEST(Disk, MayHaveLostTheJournal)
{
    const SaveFolder folder;
    KeyValueStorage::SetValue("coins", 5);
    Restart();
    Restart();
    const std::string good = ReadFile(folder.Previous());
    // After a power loss a file may be empty, cut short or full of zeros.
    for (const std::string& journal : {std::string(), std::string("KV"), std::string(900, '\0'), good.substr(0, 30)})
    {
        folder.Clear();
        WriteFile(folder.Previous(), good);
        WriteFile(folder.Journal(), journal);
        WriteFile(folder.Backup(), "half a journal");
        EXPECT_EQ(KeyValueStorage::GetValue("coins", 0), 5);
    }

    folder.Clear();
    WriteFile(folder.Previous(), "unreadable");
    Restart();
    Restart();
    EXPECT_EQ(ReadFile(folder.Damaged()), "unreadable");
}

TEST(Disk, MayHideTheSave)
{
    const SaveFolder folder;
    KeyValueStorage::SetValue("coins", 5);
    KeyValueStorage::Dispose();
    File::s_onOperation = [](File::Operation operation, const std::string&) {
        if (operation == File::Operation::Read)
            throw FileError("refused");
    };
    for (int use = 0; use < 2; ++use)
        EXPECT_THROW(KeyValueStorage::SetValue("coins", 0), FileError);
    Pause(); // must not save the empty store over the good file
    File::s_onOperation = nullptr;
    EXPECT_EQ(KeyValueStorage::GetValue("coins", 0), 5);
}

} // namespace Brenzo::Core::Storage
