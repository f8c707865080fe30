/*
 * Writes commands as signed records to the end of a file and replays them from there. A replay
 * leaves behind the number of commands done and the place where the readable part ends; OpenWrite
 * cuts the file at that place, and AddCommand signs with that number, so a replay belongs before
 * writing to an existing file. Records gather in memory until a flush brings them to the file as
 * one batch. A failing disk is passed on as an error, while damaged content just ends the replay.
 */
#include "core/storage/Journal.h"

#include "core/storage/CommandSequence.h"
#include "core/storage/DebugJournal.h"
#include "core/storage/JournalFormat.h"
#include "core/storage/RandomBytes.h"

#include <algorithm>

namespace Brenzo::Core::Storage
{

namespace
{

// 3 markers and 20 bytes of hash leave 8 for the random bytes.
constexpr size_t LengthBehindItems = 31; // in a record: three markers, the random bytes and the hash

void WriteItems(ByteBuffer& record, std::string_view name, std::string_view key,
                std::span<const CommandArgument> arguments)
{
    record.Add(RecordMarker);
    // The name and the key count as items too, so a command with one argument says 3.
    WriteCompressedInt32(record, static_cast<int32_t>(arguments.size() + 2));
    WriteText(record, name);
    WriteText(record, key);
    for (const CommandArgument& argument : arguments)
        argument.AppendTo(record);
}

} // namespace

void CommandArgument::AppendTo(ByteBuffer& bytes) const
{
    if (m_value)
        WriteValue(bytes, *m_value);
    else
        WriteText(bytes, m_text);
}

Journal::Journal(std::string filePath, std::string_view key, size_t writeBufferSize)
    : m_filePath(std::move(filePath)), m_hmac(key), m_writeBufferSize(writeBufferSize)
{}

CommandSequence Journal::ReadCommands() const
{
    return CommandSequence(m_filePath, m_hmac);
}

Journal::ReplayReport Journal::ExecuteCommands()
{
    CommandSequence commands = ReadCommands();
    return Execute(commands);
}

// Builds the items of the wanted Set record again and looks for the same bytes in the file, which
// works without reading the records before it. With 40 bytes of items found at 100, the record is
// 40 + 31 = 71 bytes long, and the replay goes on at 171 with the next number.
void Journal::ExecuteCommandsBehind(std::string_view key, const Value& value, int32_t number)
{
    if (!File::Exists(m_filePath))
        return;
    ByteBuffer record;
    const CommandArgument argument = value;
    WriteItems(record, Command::Single::Set, key, {&argument, 1});
    const size_t length = record.Size() + LengthBehindItems;

    HashedBufferedStream stream(File::OpenToRead(m_filePath));
    const std::span<const uint8_t> file = stream.Read(stream.Length());
    const auto found = std::ranges::search(file, record.Bytes());
    uint64_t begin = static_cast<uint64_t>(found.begin() - file.begin());
    if (found.empty())
    {
        // The bytes may be missing because this very record is damaged. That is assumed just when
        // the last replay stopped at its number; its place is then where the unread end begins.
        if (!m_unreadFrom || m_commandNumber != number)
            return;
        begin = *m_unreadFrom; // it is the damaged one itself
    }
    CommandSequence commands = ReadCommands();
    commands.GoOnFrom(begin + length, number + 1);
    Execute(commands);
}

Journal::ReplayReport Journal::Execute(CommandSequence& commands)
{
    ReplayReport report;
    m_commandNumber = 0;
    uint64_t endOfCommands = 0;
    int32_t boundaries = 0;
    try
    {
        Command command;
        while (commands.Next(command))
        {
            // Reports each chunk boundary once, even when one command spans several.
            for (; boundaries < commands.ChunkBoundaries(); ++boundaries)
                DebugJournal::WentPastFailurePoint();
            report.lastReadKey = command.key;
            const Command::Handler handler = Command::FindHandler(command.name);
            if (handler)
                handler(command);
            ++(handler ? report.handledCount : report.unhandledCount);
            DebugJournal::AddReadKey();
            // Taken over after the handler has returned, so a command whose handler raises an
            // error counts as part of the unread end.
            m_commandNumber = commands.CommandNumber();
            endOfCommands = commands.EndOfCommands();
        }
        endOfCommands = commands.EndOfCommands(); // of the header, where there is no command
    }
    catch (const FileError&)
    {
        // Caught ahead of base::Error, from which it derives; otherwise a failing disk would pass
        // for a damaged file, and OpenWrite could cut off good commands.
        throw;
    }
    catch (const base::Error& error)
    {
        report.error = error.what();
    }
    report.endState = commands.EndState();
    m_unreadFrom.reset();
    if (File::SizeOf(m_filePath).value_or(0) > endOfCommands)
        m_unreadFrom = endOfCommands;
    m_isDamaged = m_unreadFrom && !commands.EndsInUnfinishedWrite();
    return report;
}

bool Journal::HasCommands() const
{
    try
    {
        Command command;
        return ReadCommands().Next(command);
    }
    catch (const FileError&)
    {
        throw;
    }
    catch (const base::Error&)
    {
        return false;
    }
}

void Journal::Create()
{
    ByteBuffer header;
    header.Add("KV");
    header.AddScalar(Version);
    File file = File::Create(m_filePath);
    file.Write(header.Bytes());
    // Kept after the header is written, so a failed write doesn't leave the journal open on a file
    // without one.
    m_file = std::move(file);
    m_commandNumber = 0;
    m_unflushed.Clear();
}

void Journal::OpenWrite()
{
    // Cutting comes before the size is asked for: a file cut down to nothing then gets a new
    // header.
    if (m_unreadFrom)
        File::Cut(m_filePath, *m_unreadFrom);
    m_unreadFrom.reset();
    if (File::SizeOf(m_filePath).value_or(0) == 0)
        return Create();
    m_file = File::OpenToAppend(m_filePath);
}

void Journal::SetCommandNumber(int32_t number)
{
    m_commandNumber = number;
    // The place belonged to the file that was replaced; OpenWrite would cut the new one there.
    m_unreadFrom.reset();
}

void Journal::AddCommand(std::string_view name, std::string_view key, std::span<const CommandArgument> arguments)
{
    if (!m_file)
        throw base::InvalidOperationError("The journal is not open for writing.");

    m_record.Clear();
    WriteItems(m_record, name, key, arguments);
    m_record.Add(RandomMarker);
    m_record.AddScalar(DrawRandomBytes());
    // The number is signed but not stored, so the same bytes have another hash at another place in
    // the file.
    const HmacSha1::Hash hash = SignRecord(m_hmac, m_record.Bytes(), m_commandNumber);
    m_record.Add(HashMarker);
    m_record.Add(hash);
    m_record.Add(EndMarker);

    m_unflushed.Add(m_record.Bytes());
    ++m_commandNumber;
}

void Journal::Flush()
{
    if (!m_file || m_unflushed.Size() == 0)
        return;
    try
    {
        const uint64_t begin = m_file->Size();
        // The batch goes out with its first byte marked as unfinished, and that byte is put right
        // after the rest is written. If the game is killed in between, the mark still stands at
        // the beginning of the batch.
        m_unflushed.Replace(0, UnfinishedMarker);
        m_file->Write(m_unflushed.Bytes());
        m_file->Replace(begin, RecordMarker);
        m_unflushed.Clear();
    }
    catch (const FileError&)
    {
        // What is written behind an unfinished write would never be read.
        m_file.reset();
        // From here on AddCommand raises an error and Flush does nothing, until the journal is
        // opened again.
        m_unflushed.Clear();
        throw;
    }
}

void Journal::FlushIfFull()
{
    if (m_unflushed.Size() >= m_writeBufferSize)
        Flush();
}

void Journal::Sync()
{
    Flush();
    m_file->Sync();
}

void Journal::Close()
{
    Flush();
    if (!m_file)
        return;
    // Taken out of the member first, so the journal counts as closed even if closing the file
    // raises an error.
    File file = std::move(*m_file);
    m_file.reset();
    file.Close();
}

} // namespace Brenzo::Core::Storage
