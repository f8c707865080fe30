/*
 * Writes UTF-16 code units into UTF-8 text and reads them back, with shared helpers that recognise
 * the three-byte form of a lone surrogate half.
 */
#include "core/text/CodeUnits.h"

#include "base/Text.h"

namespace Brenzo::Core
{

namespace
{

constexpr size_t BytesOfHalf = 3;

uint8_t ByteAt(std::string_view text, size_t index)
{
    // Past the end the answer is 0, which fails the tests for a half, so short texts need no
    // length check there.
    return index < text.size() ? static_cast<uint8_t>(text[index]) : uint8_t(0);
}

bool StartsWithHalf(std::string_view text)
{
    return ByteAt(text, 0) == 0xED && (ByteAt(text, 1) & 0xE0) == 0xA0 && (ByteAt(text, 2) & 0xC0) == 0x80;
}

char32_t HalfAtStart(std::string_view text)
{
    // ED A0 BD gives 0xD000 | 0x20 << 6 | 0x3D = 0xD83D.
    return 0xD000u | (ByteAt(text, 1) & 0x3Fu) << 6 | (ByteAt(text, 2) & 0x3Fu);
}

} // namespace

void AppendCodeUnit(std::string& text, char16_t unit)
{
    if (!base::IsHighSurrogate(unit) && !base::IsLowSurrogate(unit))
        return base::AppendUtf8(text, unit);

    if (base::IsLowSurrogate(unit) && text.size() >= BytesOfHalf)
    {
        const std::string_view last = std::string_view(text).substr(text.size() - BytesOfHalf);
        if (StartsWithHalf(last) && base::IsHighSurrogate(HalfAtStart(last)))
        {
            const char32_t joined = base::JoinSurrogates(HalfAtStart(last), unit);
            // The three bytes of the high half make way for the whole character: 0xD83D and then
            // 0xDE00 become U+1F600.
            text.resize(text.size() - BytesOfHalf);
            return base::AppendUtf8(text, joined);
        }
    }
    text += '\xED';
    text += static_cast<char>(0x80 | (unit >> 6 & 0x3F));
    text += static_cast<char>(0x80 | (unit & 0x3F));
}

char32_t TakeCodePoint(std::string_view& text)
{
    if (!StartsWithHalf(text))
        return base::TakeCodePoint(text);
    const char32_t half = HalfAtStart(text);
    text.remove_prefix(BytesOfHalf);
    return half;
}

} // namespace Brenzo::Core
