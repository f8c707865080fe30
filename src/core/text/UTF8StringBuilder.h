#pragma once

#include "core/collections/ByteArray.h"

#include <cstdint>
#include <cstring>
#include <string_view>

namespace Brenzo::Core::Internal::DoubleConversion
{

/// Appends bytes and characters to a buffer that its owner hands in and takes back.
struct UTF8StringBuilder
{
    bool autoResizeBuffer = true; // without it the buffer never grows, and writing past its end is an OutOfRangeError
    ByteArray buffer;
    int32_t offset = 0; // where the next byte goes

    UTF8StringBuilder(ByteArray buffer, int32_t position, bool autoResizeBuffer);

    void AddCharacter(char byte)
    {
        MakeRoom(1);
        buffer[offset++] = static_cast<uint8_t>(byte);
    }
    /// Surrogates are encoded like any other code point; beyond U+10FFFF nothing is written.
    void AddCharacter(char32_t codePoint);
    void AddString(std::string_view bytes)
    {
        const auto length = static_cast<int32_t>(bytes.size());
        MakeRoom(length);
        std::memcpy(buffer.data() + offset, bytes.data(), bytes.size());
        offset += length;
    }
    void AddSubstring(std::string_view bytes, int32_t length) { AddString(bytes.substr(0, length)); }
    void AddSubstring(std::string_view bytes, int32_t start, int32_t length) { AddString(bytes.substr(start, length)); }
    void AddPadding(char byte, int32_t count);
    void AddStringSlow(std::u16string_view text);

    static int32_t GetNumberOfEncodedBytes(char32_t codePoint);

    /// Afterwards `length` bytes can be written at the offset without asking again.
    void MakeRoom(int32_t length)
    {
        if (static_cast<int64_t>(buffer.size()) - offset < length)
            Grow(length);
    }

private:
    void Grow(int32_t length);
};

} // namespace Brenzo::Core::Internal::DoubleConversion
