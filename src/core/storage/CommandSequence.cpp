/*
 * Reads a journal from front to back and gives out one checked record per successful call of Next.
 * The header is checked first; then a record is found by its marker, split into items by
 * ReadItems, and compared with a signature made from its bytes and its number. End stores the
 * reason for stopping, after which Next keeps returning false. The destructor leaves the byte
 * counts in DebugJournal.
 */
#include "core/storage/CommandSequence.h"

#include "core/storage/DebugJournal.h"
#include "core/storage/JournalFormat.h"

#include <algorithm>

namespace Brenzo::Core::Storage
{

namespace
{

constexpr size_t RandomLength = 8;

size_t ReadLength(HashedBufferedStream& stream)
{
    // Checked before the cast, which would turn -1 into the largest size_t.
    const int32_t length = ReadCompressedInt32(stream);
    if (length < 0)
        throw base::FormatError("A record has an item of negative length.");
    return static_cast<size_t>(length);
}

} // namespace

CommandSequence::CommandSequence(const std::string& path, const HmacSha1& hmac) : m_hmac(hmac)
{
    if (!File::Exists(path))
    {
        m_endState = ReadEndState::FileNotFound;
        return;
    }
    m_stream.emplace(File::OpenToRead(path));
    DebugJournal::BytesToReadFromFile = static_cast<int64_t>(m_stream->Length());
}

CommandSequence::~CommandSequence()
{
    if (!m_stream)
        return;
    DebugJournal::BytesThatWereReadFromFile = static_cast<int64_t>(m_stream->FilePosition());
    DebugJournal::BytesToReadFromBuffer = static_cast<int64_t>(m_stream->ChunkLength());
    DebugJournal::BytesThatWereReadFromBuffer = static_cast<int64_t>(m_stream->ChunkPosition());
}

void CommandSequence::GoOnFrom(uint64_t position, int32_t number)
{
    // Skips by reading, at most a chunk at a time, and resets the hash in each round because no
    // signature is checked over the skipped bytes. Needs an open file.
    while (m_stream->Position() < std::min(position, m_stream->Length()))
    {
        m_stream->ResetHash();
        m_stream->Read(std::min<uint64_t>(position - m_stream->Position(), HashedBufferedStream::ChunkSize));
    }
    m_commandNumber = number;
    m_endOfCommands = position;
}

bool CommandSequence::Next(Command& command)
{
    if (!m_stream || m_endState != ReadEndState::Unknown)
        return false;
    if (m_stream->Position() == 0)
    {
        if (!HasOurHeader())
            return End(ReadEndState::WrongVersion);
        m_endOfCommands = Journal::HeaderLength;
    }

    while (true)
    {
        if (m_stream->IsAtEnd())
            return End(ReadEndState::Success);
        if (m_stream->IsChunkUsedUp())
            ++m_chunkBoundaries;

        // Taken before ReadByte moves the position. The unfinished marker counts only right at
        // m_endOfCommands; elsewhere it is passed over like other stray bytes.
        const bool isBehindCommand = m_stream->Position() == m_endOfCommands;
        // The signature covers a record from its marker through its random bytes, so hashing
        // starts anew here, and the hash is taken before the hash marker is read.
        m_stream->ResetHash();
        const uint8_t marker = m_stream->ReadByte();
        m_endsInUnfinishedWrite = isBehindCommand && marker == UnfinishedMarker;
        if (m_endsInUnfinishedWrite)
            return End(ReadEndState::Success);
        if (marker != RecordMarker || !ReadItems(command))
            continue;
        if (m_stream->ReadByte() != RandomMarker)
            return End(ReadEndState::FailedAtMarker);
        m_stream->Read(RandomLength);
        const HmacSha1::Hash hash = SignRecord(m_hmac, m_stream->Hashed(), m_commandNumber);
        if (m_stream->ReadByte() != HashMarker)
            return End(ReadEndState::FailedHashMarker);
        // Kept until the end marker is read, so a record that is wrong in both reports the marker
        // and not the hash.
        const bool isValid = std::ranges::equal(m_stream->Read(hash.size()), hash);
        if (m_stream->ReadByte() != EndMarker)
            return End(ReadEndState::FailedNewLineMarker);
        if (!isValid)
            return End(ReadEndState::FailedInvalidHash);

        if (m_itemCount < 2)
            throw base::FormatError("A record names no command or no key.");
        ++m_commandNumber;
        m_endOfCommands = m_stream->Position();
        return true;
    }
}

bool CommandSequence::HasOurHeader()
{
    if (m_stream->IsAtEnd() || m_stream->ReadByte() != 'K' || m_stream->ReadByte() != 'V')
        return false;
    // Low byte first, in a statement of its own, since C++ doesn't fix which side of | is
    // evaluated first. Bytes 1 and 2 give 1 + 2 * 256 = 513.
    const uint8_t low = m_stream->ReadByte();
    return (low | m_stream->ReadByte() << 8) == Journal::Version;
}

/// False when there is no record here after all: the search for one goes on behind what was read.
bool CommandSequence::ReadItems(Command& command)
{
    // An attempt that was given up may have left arguments here.
    command.arguments.clear();
    m_itemCount = ReadLength(*m_stream);
    for (size_t i = 0; i < m_itemCount; ++i)
    {
        const uint8_t marker = m_stream->ReadByte();
        if (marker != TextMarker && marker != ValueMarker)
            return false;
        const size_t length = ReadLength(*m_stream);
        const std::span<const uint8_t> bytes = m_stream->Read(length);
        if (bytes.size() < length)
            return false;

        const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
        // Item 0 is the name, item 1 the key, and the rest are arguments: four items make two
        // arguments.
        if (i >= 2)
            command.arguments.push_back(marker == TextMarker ? Value(text) : DecodeValue(bytes));
        else
            (i == 0 ? command.name : command.key) = marker == TextMarker ? text : DecodeValue(bytes).ToString();
    }
    return true;
}

bool CommandSequence::End(ReadEndState state)
{
    m_endState = state;
    return false;
}

} // namespace Brenzo::Core::Storage
