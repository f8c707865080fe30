/*
 * Encodes text as UTF-8 at the end of a byte array. An append asks MakeRoom for the bytes it
 * needs, which calls Grow only when the space after the offset is too small; then it writes at the
 * offset and moves it on.
 */
#include "core/text/UTF8StringBuilder.h"

#include "base/Errors.h"
#include "base/Text.h"
#include "core/collections/ByteArrayUtils.h"

#include <utility>

namespace Brenzo::Core::Internal::DoubleConversion
{

UTF8StringBuilder::UTF8StringBuilder(ByteArray buffer, int32_t position, bool autoResizeBuffer)
    : autoResizeBuffer(autoResizeBuffer), buffer(std::move(buffer)), offset(position)
{}

int32_t UTF8StringBuilder::GetNumberOfEncodedBytes(char32_t codePoint)
{
    if (codePoint < 0x80)
        return 1;
    if (codePoint < 0x800)
        return 2;
    if (codePoint < 0x10000)
        return 3;
    return codePoint < 0x110000 ? 4 : 0;
}

void UTF8StringBuilder::AddCharacter(char32_t codePoint)
{
    static constexpr uint8_t LeadBits[] = {0, 0, 0xC0, 0xE0, 0xF0};

    const int32_t count = GetNumberOfEncodedBytes(codePoint);
    if (count == 0)
        return;
    MakeRoom(count);
    // Fills from the last byte back, six low bits at a time, until what remains fits under the
    // lead bits. U+20AC takes 3 bytes: 0xAC, then 0x82, then 0xE0 | 0x02 = 0xE2 in front.
    for (int32_t byte = count - 1; byte > 0; --byte, codePoint >>= 6)
        buffer[offset + byte] = static_cast<uint8_t>(0x80 | (codePoint & 0x3F));
    buffer[offset] = static_cast<uint8_t>(LeadBits[count] | codePoint);
    offset += count;
}

void UTF8StringBuilder::AddPadding(char byte, int32_t count)
{
    MakeRoom(count);
    std::memset(buffer.data() + offset, byte, static_cast<size_t>(count));
    offset += count;
}

void UTF8StringBuilder::AddStringSlow(std::u16string_view text)
{
    AddString(base::ToUtf8(text));
}

void UTF8StringBuilder::Grow(int32_t length)
{
    // Thrown before a byte is written or the offset moves.
    if (!autoResizeBuffer)
        throw base::OutOfRangeError("The text does not fit into its buffer.");
    ByteArrayUtils::EnsureCapacity(buffer, offset, length);
}

} // namespace Brenzo::Core::Internal::DoubleConversion
