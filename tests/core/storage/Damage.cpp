/*
 * Cuts, flips and reorders the bytes of a save journal and checks what the store recovers.
 * MakeHistory builds a journal step by step and notes the file's length and the store's content
 * after each step, which tells what must survive damage at a given offset. The tests write a
 * damaged file into a cleared folder, and Describe opens the store on it. Two more files matter:
 * the previous journal, which stands in for a damaged compacted part, and the kept copy of the
 * damaged one. Some tests make file operations fail through File::s_onOperation.
 */
#include "SaveFolder.h"
#include "core/storage/Command.h"

#include <gtest/gtest.h>

namespace Brenzo::Core::Storage
{

namespace
{

/// A small journal, with what the store held after each of its records.
struct History
{
    std::string file;
    // Entry 0 stands for the journal before its first record, so ends[i] and contents[i] belong to
    // the state after i records.
    std::vector<size_t> ends; // of the records
    std::vector<std::string> contents;

    size_t RecordsBefore(size_t offset) const
    {
        // Finds the last i with ends[i] <= offset: with ends of 10, 30 and 50, offset 49 gives 1
        // and 50 gives 2. It needs at least one entry, and an offset before ends[0] gives 0 too.
        size_t count = 0;
        while (count + 1 < ends.size() && ends[count + 1] <= offset)
            ++count;
        return count;
    }
};

History MakeHistory(const SaveFolder& folder)
{
    History history;
    const auto remember = [&] {
        // Without the flush the file could lag behind the content noted beside it.
        KeyValueStorage::Flush();
        history.file = ReadFile(folder.Journal());
        history.ends.push_back(history.file.size());
        history.contents.push_back(Describe());
    };
    KeyValueStorage::Instance();
    remember();
    // From here on each change must add one record, since the tests cut the file by these steps.
    KeyValueStorage::SetValue("coins", 100);
    remember();
    const auto list = KeyValueStorage::SetList("list", {1, "&two@", 3.0});
    remember();
    list->RemoveAt(1);
    remember();
    const auto map = KeyValueStorage::SetDictionary("map", {{"x", 1}, {"y", true}});
    remember();
    map->Set("z", int64_t{5});
    remember();
    KeyValueStorage::SetValue("coins", 90);
    remember();
    return history;
}

/// Opens the damaged save, then checks what came back, that the damaged file is kept, and that saving goes on.
void ExpectContent(const SaveFolder& folder, const std::string& damaged, const std::string& expected,
                   bool isKept = true)
{
    folder.Clear();
    WriteFile(folder.Journal(), damaged);
    // ASSERT leaves only this function, so a caller that loops has to ask HasFatalFailure.
    ASSERT_EQ(Describe(), expected);
    if (isKept)
    {
        ASSERT_EQ(ReadFile(folder.Damaged()), damaged);
    }
    KeyValueStorage::SetValue("after", 1);
    KeyValueStorage::Flush();
    Restart();
    Restart(); // no later compaction deletes it
    ASSERT_EQ(KeyValueStorage::GetValue("after", 0), 1);
    if (isKept)
    {
        ASSERT_EQ(ReadFile(folder.Damaged()), damaged);
    }
}

} // namespace

TEST(Damage, CostsOnlyWhatLiesBehindIt)
{
    const SaveFolder folder;
    const History history = MakeHistory(folder);
    for (size_t offset = 0; offset < history.file.size(); ++offset)
    {
        SCOPED_TRACE(offset);
        const size_t whole = history.RecordsBefore(offset);
        // A file cut exactly at a record's end looks like a shorter journal and not like a damaged
        // one, so no copy is asked for. The same goes for a cut inside the opening part.
        const bool isAtRecordsEnd = offset == history.ends[whole] || offset <= 4;
        const std::string expected = offset < history.ends[0] ? "" : history.contents[whole];
        ExpectContent(folder, history.file.substr(0, offset), expected, !isAtRecordsEnd && offset > history.ends[0]);
        if (HasFatalFailure())
            return;

        std::string flipped = history.file;
        // The mask runs from 1 to 255 and is not 0, so the byte does change.
        flipped[offset] ^= static_cast<char>(1 + offset % 255);
        ExpectContent(folder, flipped, expected);
        if (HasFatalFailure())
            return;
    }
}

/// As a kill leaves it: the part that was written at the start, and what was won since.
TEST(Damage, OfTheCompactedPartCostsNothing)
{
    const SaveFolder folder;
    const History history = MakeHistory(folder);
    Pause();
    // The part that Pause wrote. The two values flushed below lie behind it.
    const size_t compactedSize = ReadFile(folder.Journal()).size();
    const std::string atStart = Describe();
    KeyValueStorage::SetValue("coins", 700);
    KeyValueStorage::Flush();
    KeyValueStorage::SetValue("late", 1);
    KeyValueStorage::Flush();
    const std::string atKill = Describe();
    const std::string journal = ReadFile(folder.Journal());

    const auto expectContent = [&](const std::string& damaged, const std::string& content, bool isReadOnly) {
        folder.Clear();
        WriteFile(folder.Previous(), history.file);
        WriteFile(folder.Journal(), damaged);
        File::s_onOperation = [&](File::Operation operation, const std::string& path) {
            const bool isReading = operation == File::Operation::Open || operation == File::Operation::Read;
            // On a read-only disk writing fails, and so does anything done to the backup.
            if (isReadOnly && (!isReading || path == folder.Backup()))
                throw FileError("refused");
        };
        EXPECT_EQ(Describe(), content);
        EXPECT_TRUE(KeyValueStorage::WasFoundDamaged());
        File::s_onOperation = nullptr;
        // The disk works again, so a repair that was refused can be written now. After the restart
        // the journal no longer counts as damaged.
        EXPECT_TRUE(KeyValueStorage::Flush());
        if (damaged.size() > Journal::HeaderLength)
        {
            EXPECT_EQ(ReadFile(folder.Damaged()), damaged);
        }
        Restart();
        EXPECT_EQ(Describe(), content);
        EXPECT_FALSE(KeyValueStorage::WasFoundDamaged());
    };
    for (size_t offset = 0; offset < journal.size() && !HasFailure(); ++offset)
        for (const bool isReadOnly : {false, true})
        {
            SCOPED_TRACE(std::to_string(offset) + (isReadOnly ? ", read-only" : ""));
            // A cut also takes the later records, so only the content at the start returns. A
            // flipped bit leaves them in place, and they still apply on top of what the previous
            // journal gives.
            if (offset < compactedSize)
                expectContent(journal.substr(0, offset), atStart, isReadOnly);
            std::string flipped = journal;
            flipped[offset] ^= static_cast<char>(1 << offset % 8);
            if (offset < compactedSize)
                expectContent(flipped, atKill, isReadOnly);
        }
}

/// Each time the journal has another past: it was damaged before, or the disk was full.
TEST(Damage, MayComeAgain)
{
    const SaveFolder folder;
    MakeHistory(folder);
    Pause();
    // The rounds share one folder, so each later one starts from the journal that the last repair
    // left.
    for (int kill = 0; kill < 5; ++kill)
    {
        KeyValueStorage::SetValue("coins", 1000 + kill);
        KeyValueStorage::SetValue("prize" + std::to_string(kill), kill);
        KeyValueStorage::Flush();
        const std::string atKill = Describe();
        // Both files are read before Clear removes them.
        const std::string previous = ReadFile(folder.Previous());
        std::string journal = ReadFile(folder.Journal());
        // The byte has to lie in the compacted part, which the previous journal can replace.
        journal[100] ^= 1;
        folder.Clear();
        WriteFile(folder.Previous(), previous);
        WriteFile(folder.Journal(), journal);
        EXPECT_EQ(Describe(), atKill) << kill;
    }
}

TEST(Damage, EndsAtRecordsThatMoved)
{
    const SaveFolder folder;
    const History history = MakeHistory(folder);
    const auto record = [&](size_t index) {
        return history.file.substr(history.ends[index - 1], history.ends[index] - history.ends[index - 1]);
    };
    const std::string begin = history.file.substr(0, history.ends[0]);
    // Records count by their order: 2 before 1 gives nothing, a repeated 1 counts once, and 3
    // straight after 1 ends the replay. Foreign bytes before record 1 are passed over.
    ExpectContent(folder, begin + record(2) + record(1), history.contents[0]);
    ExpectContent(folder, begin + record(1) + record(1), history.contents[1]);
    ExpectContent(folder, begin + record(1) + record(3), history.contents[1]);
    ExpectContent(folder, begin + "between" + record(1) + "behind", history.contents[1]);
}

/// Whatever of it the disk refuses, the damaged journal is not lost, and neither is what comes after.
TEST(Damage, IsKeptOnAFailingDisk)
{
    const SaveFolder folder;
    const History history = MakeHistory(folder);
    // Three whole records and 20 bytes beyond them.
    const std::string damaged = history.file.substr(0, history.ends[3] + 20);
    const std::string unfinishedCopy = folder.Damaged() + ".tmp";
    for (const bool refusesCopy : {false, true})
        for (const bool refusesCompaction : {false, true})
        {
            SCOPED_TRACE(refusesCopy * 2 + refusesCompaction);
            folder.Clear();
            WriteFile(folder.Journal(), damaged);
            // Refuses writing the copy, anything on the backup's path, both or neither, as the two
            // flags say.
            File::s_onOperation = [&](File::Operation operation, const std::string& path) {
                if ((refusesCopy && operation == File::Operation::Write && path == unfinishedCopy) ||
                    (refusesCompaction && path == folder.Backup()))
                    throw FileError("refused");
            };
            if (refusesCopy && refusesCompaction)
            {
                KeyValueStorage::Instance();
                EXPECT_EQ(KeyValueStorage::WriteFailure(), "refused");
                EXPECT_EQ(ReadFile(folder.Journal()), damaged);
            }
            EXPECT_EQ(Describe(), history.contents[3]);
            KeyValueStorage::SetValue("after", 1);
            // Saving works as long as one of the two ways is open. With both refused, the damaged
            // journal stays where it is and the flush fails until the disk recovers.
            EXPECT_EQ(KeyValueStorage::Flush(), !refusesCopy || !refusesCompaction);
            EXPECT_FALSE(File::Exists(unfinishedCopy)); // which would fill the disk
            File::s_onOperation = nullptr;
            EXPECT_TRUE(KeyValueStorage::Flush());
            Restart();
            Restart();
            EXPECT_EQ(KeyValueStorage::GetValue("after", 0), 1);
            EXPECT_EQ(ReadFile(folder.Damaged()), damaged);
        }
}

/// Lengths that promise gigabytes must not reserve them.
TEST(Damage, PromisesNothingItCannotHold)
{
    const SaveFolder folder;
    using namespace std::string_literals;
    // None of these records is accepted, so the store comes up empty. The s suffix keeps the zero
    // byte of the opening, at which a plain literal would end.
    for (const std::string& record : {"&\3$\xFF\xFF\xFF\xFF\x07"s, "&\xFF\xFF\xFF\xFF\x07$\1a"s,
                                      "&\3$\xFF\xFF\xFF\xFF\x0F"s, "&\x80\x80\x80\x80\x80"s})
        ExpectContent(folder, "KV\1\0"s + record, "");
}

TEST(Damage, SkipsCommandsOfLaterVersions)
{
    const SaveFolder folder;
    const auto write = [&](std::initializer_list<std::pair<const char*, std::vector<Value>>> commands) {
        // Puts the commands straight into a journal, past the store, and closes it before Describe
        // opens the store on it.
        folder.Clear();
        Journal journal(folder.Journal(), KeyValueStorage::RecordKey);
        journal.Create();
        for (const auto& [name, arguments] : commands)
            journal.AddCommand(name, "key", std::vector<CommandArgument>(arguments.begin(), arguments.end()));
        journal.Close();
        return Describe();
    };
    // LADD and DCLR do not fit a single value and leave it alone.
    EXPECT_EQ(write({{"SSET", {5}}, {"XYZ", {1}}, {"LADD", {6}}, {"DCLR", {}}}), "key = 9:5\n");
    // LRAT with 0 takes away the 1, and LADD puts the 4 at the end.
    EXPECT_EQ(write({{"LBLK", {1, 2, 3}}, {"LRAT", {0}}, {"LADD", {4}}}), "key = [9:2] [9:3] [9:4]\n");
    // A command that makes no sense ends the replay.
    EXPECT_EQ(write({{"LBLK", {1}}, {"LRAT", {1}}, {"LADD", {4}}}), "key = [9:1]\n");
    // LINS has a place but no value, so the 4 behind it is not added.
    EXPECT_EQ(write({{"LBLK", {1}}, {"LINS", {0}}, {"LADD", {4}}}), "key = [9:1]\n");
    // A key without a value, or one given twice as below, spoils the whole command, and the SSET
    // behind it has no effect either.
    EXPECT_EQ(write({{"DBLK", {"x", 1, "y"}}, {"SSET", {4}}}), "");
    EXPECT_EQ(write({{"DBLK", {"x", 1, "x", 2}}, {"SSET", {4}}}), "");
}

} // namespace Brenzo::Core::Storage
