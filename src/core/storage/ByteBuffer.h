#pragma once

#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>
#include <vector>

namespace Brenzo::Core::Storage
{

/// Bytes that are put together in many small steps. It keeps its memory when it is emptied.
class ByteBuffer
{
public:
    void Clear() { m_size = 0; }
    void Add(uint8_t byte) { AddScalar(byte); }
    void Add(std::span<const uint8_t> bytes) { AddBytes(bytes.data(), bytes.size()); }
    void Add(std::string_view text) { AddBytes(text.data(), text.size()); }
    /// As it lies in memory.
    template <typename T>
    void AddScalar(const T& scalar)
    {
        AddBytes(&scalar, sizeof(T));
    }

    void Replace(size_t position, uint8_t byte) { m_bytes[position] = byte; }

    size_t Size() const { return m_size; }
    std::span<const uint8_t> Bytes() const { return {m_bytes.data(), m_size}; }

private:
    void AddBytes(const void* bytes, size_t count)
    {
        if (m_bytes.size() - m_size < count)
            m_bytes.resize(2 * m_bytes.size() + count);
        if (count > 0)
            std::memcpy(m_bytes.data() + m_size, bytes, count);
        m_size += count;
    }

    std::vector<uint8_t> m_bytes; // m_size of them are in use
    size_t m_size = 0;
};

} // namespace Brenzo::Core::Storage
