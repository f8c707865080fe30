#include "core/text/CodeUnits.h"

#include "base/Text.h"

namespace Brenzo::Core
{

namespace
{

constexpr char32_t Replacement = 0xFFFD;
constexpr size_t BytesOfHalf = 3;

uint8_t ByteAt(std::string_view text, size_t index)
{
    return index < text.size() ? static_cast<uint8_t>(text[index]) : uint8_t(0);
}

bool StartsWithHalf(std::string_view text)
{
    return ByteAt(text, 0) == 0xED && (ByteAt(text, 1) & 0xE0) == 0xA0 && (ByteAt(text, 2) & 0xC0) == 0x80;
}

char32_t HalfAtStart(std::string_view text)
{
    return 0xD000u | (ByteAt(text, 1) & 0x3Fu) << 6 | (ByteAt(text, 2) & 0x3Fu);
}

} // namespace

void AppendCodeUnit(std::string& text, char16_t unit)
{
    if (!IsHighSurrogate(unit) && !IsLowSurrogate(unit))
        return base::AppendUtf8(text, unit);

    if (IsLowSurrogate(unit) && text.size() >= BytesOfHalf)
    {
        const std::string_view last = std::string_view(text).substr(text.size() - BytesOfHalf);
        if (StartsWithHalf(last) && IsHighSurrogate(HalfAtStart(last)))
        {
            const char32_t joined = JoinSurrogates(HalfAtStart(last), unit);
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
    const uint8_t first = ByteAt(text, 0);
    if (StartsWithHalf(text))
    {
        const char32_t half = HalfAtStart(text);
        text.remove_prefix(BytesOfHalf);
        return half;
    }
    const size_t length = first < 0x80 ? 1 : LengthOfEncoded(text);
    if (length == 0)
    {
        text.remove_prefix(1);
        return Replacement;
    }
    char32_t codePoint = length == 1 ? first : first & (0xFFu >> (length + 1));
    for (size_t i = 1; i < length; ++i)
        codePoint = codePoint << 6 | (ByteAt(text, i) & 0x3Fu);
    text.remove_prefix(length);
    return codePoint;
}

} // namespace Brenzo::Core
