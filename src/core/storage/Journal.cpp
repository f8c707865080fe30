#include "core/storage/Journal.h"

#include "core/storage/CommandSequence.h"
#include "core/storage/DebugJournal.h"
#include "core/storage/JournalFormat.h"
#include "core/storage/RandomBytes.h"

namespace Brenzo::Core::Storage
{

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
    ReplayReport report;
    CommandSequence commands = ReadCommands();
    m_commandNumber = 0;
    uint64_t endOfCommands = 0;
    int32_t boundaries = 0;
    try
    {
        Command command;
        while (commands.Next(command))
        {
            for (; boundaries < commands.ChunkBoundaries(); ++boundaries)
                DebugJournal::WentPastFailurePoint();
            report.lastReadKey = command.key;
            const Command::Handler handler = Command::FindHandler(command.name);
            if (handler)
                handler(command);
            ++(handler ? report.handledCount : report.unhandledCount);
            DebugJournal::AddReadKey();
            m_commandNumber = commands.CommandNumber();
            endOfCommands = commands.EndOfCommands();
        }
        endOfCommands = commands.EndOfCommands(); // of the header, where there is no command
    }
    catch (const FileError&)
    {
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
    m_file = std::move(file);
    m_commandNumber = 0;
    m_unflushed.Clear();
}

void Journal::OpenWrite()
{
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
    m_unreadFrom.reset();
}

void Journal::AddCommand(std::string_view name, std::string_view key, std::span<const CommandArgument> arguments)
{
    if (!m_file)
        throw base::InvalidOperationError("The journal is not open for writing.");

    m_record.Clear();
    m_record.Add(RecordMarker);
    WriteCompressedInt32(m_record, static_cast<int32_t>(arguments.size() + 2));
    WriteText(m_record, name);
    WriteText(m_record, key);
    for (const CommandArgument& argument : arguments)
        argument.AppendTo(m_record);
    m_record.Add(RandomMarker);
    m_record.AddScalar(DrawRandomBytes());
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
        m_unflushed.Replace(0, UnfinishedMarker);
        m_file->Write(m_unflushed.Bytes());
        m_file->Replace(begin, RecordMarker);
        m_unflushed.Clear();
    }
    catch (const FileError&)
    {
        // What is written behind an unfinished write would never be read.
        m_file.reset();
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
    File file = std::move(*m_file);
    m_file.reset();
    file.Close();
}

} // namespace Brenzo::Core::Storage
