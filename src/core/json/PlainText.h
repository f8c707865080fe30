#pragma once

#include "core/text/CodeUnits.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <string_view>

namespace Brenzo::Core
{

// Most of a JSON text is plain characters. These look at eight at once.

static_assert(std::endian::native == std::endian::little, "the first character is the lowest byte");

constexpr uint64_t EachByte(uint8_t byte)
{
    return 0x0101010101010101u * byte;
}

/// Marks the highest bit of every zero byte, exact up to the first one.
constexpr uint64_t ZeroBytes(uint64_t bytes)
{
    return (bytes - EachByte(0x01)) & ~bytes & EachByte(0x80);
}

/// Marks what ends a run of characters that need no decoding: a quote, a backslash, anything outside ASCII.
constexpr uint64_t NotPlainToRead(uint64_t bytes)
{
    return ZeroBytes(bytes ^ EachByte('"')) | ZeroBytes(bytes ^ EachByte('\\')) | (bytes & EachByte(0x80));
}

/// Control characters and U+007F have to be escaped, too.
constexpr uint64_t NotPlainToWrite(uint64_t bytes)
{
    const uint64_t control = (bytes - EachByte(0x20)) & ~bytes & EachByte(0x80);
    return NotPlainToRead(bytes) | control | ((bytes + EachByte(0x01)) & EachByte(0x80));
}

/// The same test for single characters.
template <uint64_t (*Marks)(uint64_t)>
inline constexpr auto IsMarked = [] {
    std::array<bool, 256> table{};
    for (uint32_t character = 0; character < table.size(); ++character)
        table[character] = Marks(EachByte(static_cast<uint8_t>(character))) != 0;
    return table;
}();

/// The number of characters up to the first that the test marks.
template <uint64_t (*Marks)(uint64_t)>
size_t LengthOfPlain(const char* text, size_t length)
{
    size_t at = 0;
    if (length < 8)
    {
        while (at < length && !IsMarked<Marks>[static_cast<uint8_t>(text[at])])
            ++at;
        return at;
    }
    for (;; at = std::min(at + 8, length - 8)) // the last eight may have been seen in part
    {
        uint64_t bytes;
        std::memcpy(&bytes, text + at, 8);
        if (const uint64_t marks = Marks(bytes))
            return at + static_cast<size_t>(std::countr_zero(marks)) / 8;
        if (at == length - 8)
            return length;
    }
}

/// Copies a text that is plain all through. False if it is not: some of it may have been copied.
template <uint64_t (*Marks)(uint64_t)>
bool CopyPlain(const char* text, size_t length, uint8_t* out)
{
    if (length < 8)
    {
        bool isPlain = true;
        for (size_t at = 0; at < length; ++at)
        {
            out[at] = static_cast<uint8_t>(text[at]);
            isPlain &= !IsMarked<Marks>[out[at]];
        }
        return isPlain;
    }
    for (size_t at = 0;; at = std::min(at + 8, length - 8)) // the last eight may have been written in part
    {
        uint64_t bytes;
        std::memcpy(&bytes, text + at, 8);
        if (Marks(bytes))
            return false;
        std::memcpy(out + at, &bytes, 8);
        if (at == length - 8)
            return true;
    }
}

/// The length of what is plain or a well-formed character outside ASCII.
template <uint64_t (*Marks)(uint64_t)>
size_t LengthOfPlainUtf8(std::string_view text)
{
    for (size_t length = 0;;)
    {
        length += LengthOfPlain<Marks>(text.data() + length, text.size() - length);
        const size_t plain = length;
        while (const size_t encoded = LengthOfEncoded(text.substr(length)))
            length += encoded;
        if (length == plain)
            return length;
    }
}

} // namespace Brenzo::Core
