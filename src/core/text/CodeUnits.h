#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Brenzo::Core
{

// JSON speaks of UTF-16 code units, and players' names reach it cut anywhere. Half of a surrogate pair is therefore
// kept in our UTF-8 texts, as the three bytes that its number would have, until `ReadJson` mends it.

/// A low half joins a high one at the end of the text.
void AppendCodeUnit(std::string& text, char16_t unit);

/// The length of a well-formed character outside ASCII at the start of the text; 0 when there is none.
inline size_t LengthOfEncoded(std::string_view text)
{
    const auto byte = [text](size_t index) { return static_cast<uint8_t>(text[index]); };
    const auto follows = [byte](size_t index) { return (byte(index) & 0xC0) == 0x80; };
    if (text.size() < 2 || byte(0) < 0xC2 || !follows(1))
        return 0;
    if (byte(0) < 0xE0)
        return 2;
    // The first two bytes tell forms that are longer than needed, halves of pairs and numbers beyond the last.
    const uint32_t start = byte(0) << 8 | byte(1);
    if (byte(0) < 0xF0)
        return text.size() >= 3 && follows(2) && start >= 0xE0A0 && (start < 0xEDA0 || start > 0xEDBF) ? 3 : 0;
    return text.size() >= 4 && follows(2) && follows(3) && start >= 0xF090 && start < 0xF490 ? 4 : 0;
}

/// Takes one code point or half of a pair off the front; broken bytes give U+FFFD.
char32_t TakeCodePoint(std::string_view& text);

} // namespace Brenzo::Core
