#pragma once

#include "core/storage/ByteBuffer.h"
#include "core/storage/File.h"
#include "core/storage/HmacSha1.h"
#include "core/storage/Value.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Brenzo::Core::Storage
{

class CommandSequence;

/// What a command says besides its name and key: a stored value, or a text that need not be made one first.
class CommandArgument
{
public:
    CommandArgument(const Value& value) : m_value(&value) {}
    CommandArgument(std::string_view text) : m_text(text) {}
    CommandArgument(const std::string& text) : m_text(text) {}

    void AppendTo(ByteBuffer& bytes) const;

private:
    const Value* m_value = nullptr;
    std::string_view m_text;
};

/// The file that remembers each change to the store in the order it was made. It is either closed, open for reading its
/// commands back, or open for writing more.
class Journal
{
public:
    static constexpr int16_t Version = 1;
    static constexpr size_t HeaderLength = 4;

    enum class JournalReadEndState : int32_t
    {
        Unknown = 0, // none ended yet, or the file ended inside a record
        Success = 1,
        WrongVersion = 2,
        FileNotFound = 3,
        FailedAtMarker = 4,
        FailedHashMarker = 5,
        FailedNewLineMarker = 6,
        FailedInvalidHash = 7,
        EndBreak = 8, // never set
    };

    /// How a replay went, for the diagnostics.
    struct ReplayReport
    {
        JournalReadEndState endState = JournalReadEndState::Unknown;
        std::string error; // that ended the replay; empty for none
        std::string lastReadKey;
        int32_t handledCount = 0;
        int32_t unhandledCount = 0; // commands that this version of the game doesn't know; they are skipped
    };

    /// So much gathers before FlushIfFull writes it. The small buffer leaves little unwritten, should the game be
    /// killed; the large one is several times faster for a file that counts only when it is complete.
    static constexpr size_t WriteBufferSize = 4096;
    static constexpr size_t LargeWriteBufferSize = 262'144;

    Journal(std::string filePath, std::string_view key, size_t writeBufferSize = WriteBufferSize);
    /// What was not flushed is lost.
    ~Journal() = default;

    /// The commands of the file, to be walked through once. The journal must outlive it.
    CommandSequence ReadCommands() const;
    /// Does every command of the file again, in order, up to its end or the first damage. Only a disk that fails
    /// raises an error.
    ReplayReport ExecuteCommands();
    /// After that, the commands behind the one that set this key to this value, whatever is damaged up to there. The
    /// number is its own.
    void ExecuteCommandsBehind(std::string_view key, const Value& value, int32_t number);
    /// Whether the replay left something behind the last command it could do, other than a write that never ended.
    bool IsDamaged() const { return m_isDamaged; }

    /// Begins an empty file.
    void Create();
    /// Goes on behind the last command; an unread end is cut off, for what stands behind it would not be read either. A
    /// file that is missing or empty is begun.
    void OpenWrite();

    /// Reaches the file with the next flush. A write that fails closes the journal. Of commands that are flushed
    /// together, a replay finds all or none, even if the game is killed in the middle of the write.
    void AddCommand(std::string_view name, std::string_view key, std::span<const CommandArgument> arguments = {});
    void Flush();
    void FlushIfFull();
    /// Returns when the file would outlive a power loss.
    void Sync();
    /// Flushes first. The journal is closed even when that fails.
    void Close();

    const std::string& FilePath() const { return m_filePath; }
    /// Of the next command; after a replay the number of commands done.
    int32_t CommandNumber() const { return m_commandNumber; }
    /// Another journal's file, with so many commands, has taken the place of this one's.
    void SetCommandNumber(int32_t number);
    /// Whether at least one command can be read.
    bool HasCommands() const;

private:
    ReplayReport Execute(CommandSequence& commands);

    const std::string m_filePath;
    const HmacSha1 m_hmac;
    const size_t m_writeBufferSize;
    std::optional<File> m_file; // while open for writing
    int32_t m_commandNumber = 0;
    std::optional<uint64_t> m_unreadFrom; // where the end begins that the replay could not read
    bool m_isDamaged = false;
    ByteBuffer m_record;    // being put together
    ByteBuffer m_unflushed; // whole records on their way to the file
};

} // namespace Brenzo::Core::Storage
