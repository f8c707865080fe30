#include "core/storage/HashedBufferedStream.h"

#include <algorithm>

namespace Brenzo::Core::Storage
{

HashedBufferedStream::HashedBufferedStream(File file) : m_file(std::move(file)), m_length(m_file.Size())
{
    LoadChunk();
}

void HashedBufferedStream::LoadForByte()
{
    if (LoadForBytes(1) == 0)
        throw EndOfStreamError("The file ends inside a record.");
}

/// Loads until so many bytes can be read, or the file ends; tells how many can. The file's length bounds the memory
/// that a length read from it can ask for.
size_t HashedBufferedStream::LoadForBytes(size_t count)
{
    while (m_end - m_position < count && m_filePosition < m_length)
        LoadChunk();
    return std::min(count, m_end - m_position);
}

void HashedBufferedStream::LoadChunk()
{
    std::copy(m_buffer.begin() + static_cast<ptrdiff_t>(m_hashBegin), m_buffer.begin() + static_cast<ptrdiff_t>(m_end),
              m_buffer.begin());
    m_position -= m_hashBegin;
    m_end -= m_hashBegin;
    m_hashBegin = 0;

    const size_t wanted = std::min<uint64_t>(ChunkSize, m_length - m_filePosition);
    if (m_buffer.size() < m_end + wanted)
        m_buffer.resize(std::max(m_end + wanted, 2 * m_buffer.size()));
    m_chunkLength = m_file.Read(std::span(m_buffer).subspan(m_end, wanted));
    m_end += m_chunkLength;
    m_filePosition += m_chunkLength;
    if (m_chunkLength < wanted)
        m_length = m_filePosition; // the file became shorter meanwhile
}

} // namespace Brenzo::Core::Storage
