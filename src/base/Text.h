#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace base
{

/// Texts are UTF-8; where the game counts or indexes characters it means UTF-16 code units. Broken input becomes
/// U+FFFD.
std::u16string ToUtf16(std::string_view utf8);
std::string ToUtf8(std::u16string_view utf16);
void AppendUtf8(std::string& text, char32_t codePoint);
/// Takes one code point off the front of a text that is not empty.
char32_t TakeCodePoint(std::string_view& utf8);
/// The number of UTF-16 code units that the text would have.
size_t Utf16Length(std::string_view utf8);

constexpr bool IsHighSurrogate(char32_t unit)
{
    return unit >= 0xD800 && unit < 0xDC00;
}
constexpr bool IsLowSurrogate(char32_t unit)
{
    return unit >= 0xDC00 && unit < 0xE000;
}
constexpr char32_t JoinSurrogates(char32_t high, char32_t low)
{
    return 0x10000 + ((high - 0xD800) << 10) + (low - 0xDC00);
}

constexpr bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}
/// -1 for what is no hexadecimal digit.
constexpr int HexDigit(char c)
{
    if (IsDigit(c))
        return c - '0';
    const char lower = static_cast<char>(c | 0x20);
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
}

/// Invariant case mapping of the ASCII letters.
std::string ToLowerAscii(std::string_view text);
std::string ToUpperAscii(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);
std::string_view Trim(std::string_view text);
/// Every occurrence, from the left.
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

/// A stable 32-bit hash (FNV-1a) of a text: animator parameters, pool ids.
constexpr uint32_t HashText(std::string_view text)
{
    uint32_t hash = 2166136261u;
    for (const char c : text)
        hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
    return hash;
}

} // namespace base
