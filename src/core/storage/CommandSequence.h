#pragma once

#include "core/storage/Command.h"
#include "core/storage/HashedBufferedStream.h"
#include "core/storage/HmacSha1.h"
#include "core/storage/Journal.h"

namespace Brenzo::Core::Storage
{

/// Walks through the valid records of a journal file, one at a time. It ends at the first that fails a check, for
/// nothing behind it can be trusted to fit.
class CommandSequence
{
public:
    /// No file gives an empty sequence.
    CommandSequence(const std::string& path, const HmacSha1& hmac);
    ~CommandSequence();

    /// Instead of at the beginning; the number is that of the record there.
    void GoOnFrom(uint64_t position, int32_t number);
    /// False at the end. A file that ends inside a record is an EndOfStreamError.
    bool Next(Command& command);

    Journal::JournalReadEndState EndState() const { return m_endState; }
    /// The number of records read, which is the number of the next one.
    int32_t CommandNumber() const { return m_commandNumber; }
    /// Where the last valid record ended in the file.
    uint64_t EndOfCommands() const { return m_endOfCommands; }
    /// Whether behind that lies only what the game was writing when it was killed.
    bool EndsInUnfinishedWrite() const { return m_endsInUnfinishedWrite; }
    /// How often a record, or the search for one, began just where a chunk of the file did.
    int32_t ChunkBoundaries() const { return m_chunkBoundaries; }

private:
    using ReadEndState = Journal::JournalReadEndState;

    bool HasOurHeader();
    bool ReadItems(Command& command);
    bool End(ReadEndState state);

    const HmacSha1& m_hmac;
    std::optional<HashedBufferedStream> m_stream;
    ReadEndState m_endState = ReadEndState::Unknown;
    size_t m_itemCount = 0; // of the record being read
    int32_t m_commandNumber = 0;
    uint64_t m_endOfCommands = 0;
    bool m_endsInUnfinishedWrite = false;
    int32_t m_chunkBoundaries = 0;
};

} // namespace Brenzo::Core::Storage
