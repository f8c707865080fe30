#pragma once

#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <new>
#include <utility>

namespace Brenzo::Core
{

/// Bytes that are cheap to grow: the new ones hold whatever was there, and the system moves the pages of large arrays
/// instead of copying them.
class ByteArray
{
public:
    ByteArray() = default;
    explicit ByteArray(size_t size) { Resize(size); }
    ByteArray(ByteArray&& other) noexcept
        : m_data(std::exchange(other.m_data, nullptr)), m_size(std::exchange(other.m_size, 0))
    {}
    ByteArray& operator=(ByteArray&& other) noexcept
    {
        std::swap(m_data, other.m_data);
        std::swap(m_size, other.m_size);
        return *this;
    }
    ~ByteArray() { std::free(m_data); }

    bool IsNone() const { return !m_data; }
    size_t size() const { return m_size; }
    uint8_t* data() { return m_data; }
    const uint8_t* data() const { return m_data; }
    uint8_t& operator[](size_t index) { return m_data[index]; }
    uint8_t operator[](size_t index) const { return m_data[index]; }

    void Resize(size_t size)
    {
        void* const data = std::realloc(m_data, size > 0 ? size : 1);
        if (!data)
            throw std::bad_alloc();
        m_data = static_cast<uint8_t*>(data);
        m_size = size;
    }

private:
    uint8_t* m_data = nullptr;
    size_t m_size = 0;
};

} // namespace Brenzo::Core
