#pragma once

#include "core/storage/File.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Brenzo::Core::Storage
{

/// The file ends where more of a record must follow.
class EndOfStreamError : public base::Error
{
public:
    using Error::Error;
};

/// Reads a file once from begin to end, in large chunks, and keeps the bytes read since the last `ResetHash` together
/// so that they can be hashed.
class HashedBufferedStream
{
public:
    static constexpr size_t ChunkSize = 262'144;

    explicit HashedBufferedStream(File file);

    /// At the end of the file an EndOfStreamError.
    uint8_t ReadByte()
    {
        if (m_position == m_end)
            LoadForByte();
        return m_buffer[m_position++];
    }
    /// Fewer bytes where the file ends before. They are gone with the next read.
    std::span<const uint8_t> Read(size_t count)
    {
        if (m_end - m_position < count)
            count = LoadForBytes(count);
        m_position += count;
        return {m_buffer.data() + m_position - count, count};
    }

    void ResetHash() { m_hashBegin = m_position; }
    std::span<const uint8_t> Hashed() const { return {m_buffer.data() + m_hashBegin, m_position - m_hashBegin}; }

    uint64_t Position() const { return m_filePosition - (m_end - m_position); }
    uint64_t Length() const { return m_length; }
    bool IsAtEnd() const { return Position() == m_length; }

    bool IsChunkUsedUp() const { return m_position == m_end; }
    size_t ChunkLength() const { return m_chunkLength; }
    size_t ChunkPosition() const { return m_chunkLength - (m_end - m_position); }
    uint64_t FilePosition() const { return m_filePosition; }

private:
    void LoadForByte();
    size_t LoadForBytes(size_t count);
    void LoadChunk();

    File m_file;
    uint64_t m_length;           // of the file
    uint64_t m_filePosition = 0; // up to which the file was loaded
    size_t m_chunkLength = 0;    // of the chunk loaded last
    std::vector<uint8_t> m_buffer;
    size_t m_hashBegin = 0; // this and the next two are places in the buffer
    size_t m_position = 0;
    size_t m_end = 0;
};

} // namespace Brenzo::Core::Storage
