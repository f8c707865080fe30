/*
 * Converts between UTF-8 and UTF-16 and offers small helpers for ASCII letter case, trimming and
 * replacing. All decoding of UTF-8 goes through TakeCodePoint and all encoding through AppendUtf8,
 * so broken input turns into the replacement character in both directions and is never an error.
 * Letter case changes for A to Z only, which leaves the bytes of longer UTF-8 sequences untouched.
 */
#include "base/Text.h"

#include <algorithm>

namespace base
{

namespace
{

constexpr char32_t ReplacementCharacter = 0xFFFD;

char ToLower(char c)
{
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

char ToUpper(char c)
{
    return c >= 'a' && c <= 'z' ? static_cast<char>(c - ('a' - 'A')) : c;
}

} // namespace

/// Of a broken sequence it takes the part that could have begun a good one.
char32_t TakeCodePoint(std::string_view& utf8)
{
    // The text must not be empty. At least one byte is taken on each call, so loops that run until
    // the text is empty come to an end.
    const auto first = static_cast<unsigned char>(utf8.front());
    utf8.remove_prefix(1);
    if (first < 0x80)
        return first;
    // These bytes cannot begin a sequence: they are continuation bytes, leads of forms longer than
    // needed, or leads of values above 0x10FFFF.
    if (first < 0xC2 || first > 0xF4)
        return ReplacementCharacter;

    const int following = first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
    // Keeps the lead's own value bits: five, four or three of them for one, two or three following
    // bytes. E2 82 AC starts with 2, then becomes 0x82 and then 0x20AC.
    char32_t codePoint = first & (0x3F >> following);
    // The second byte of some leads is limited, so that nothing is longer than needed, a surrogate or out of range.
    unsigned char lowest = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    unsigned char highest = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    for (int i = 0; i < following; ++i)
    {
        // Zero stands for the end of the text. It is below every lower limit, so a sequence cut
        // short fails the check.
        const auto byte = utf8.empty() ? static_cast<unsigned char>(0) : static_cast<unsigned char>(utf8.front());
        // The byte that does not fit is left in the text and read next, so E2 82 41 gives one
        // replacement character and then "A".
        if (byte < lowest || byte > highest)
            return ReplacementCharacter;
        utf8.remove_prefix(1);
        codePoint = codePoint << 6 | (byte & 0x3F);
        lowest = 0x80;
        highest = 0xBF;
    }
    return codePoint;
}

std::u16string ToUtf16(std::string_view utf8)
{
    std::u16string result;
    // Enough for any input, since no sequence gives more UTF-16 units than it has bytes.
    result.reserve(utf8.size());
    while (!utf8.empty())
    {
        const char32_t codePoint = TakeCodePoint(utf8);
        if (codePoint < 0x10000)
        {
            result += static_cast<char16_t>(codePoint);
            continue;
        }
        // 0x1F600 less 0x10000 is 0xF600, whose upper bits 0x3D give D83D. The lower ten bits are
        // not touched by the subtraction and give DE00.
        result += static_cast<char16_t>(0xD800 + ((codePoint - 0x10000) >> 10));
        result += static_cast<char16_t>(0xDC00 + (codePoint & 0x3FF));
    }
    return result;
}

std::string ToUtf8(std::u16string_view utf16)
{
    std::string result;
    result.reserve(utf16.size());
    for (size_t i = 0; i < utf16.size(); ++i)
    {
        const bool isPair = IsHighSurrogate(utf16[i]) && i + 1 < utf16.size() && IsLowSurrogate(utf16[i + 1]);
        // A surrogate without its partner is passed on alone, and AppendUtf8 replaces it.
        AppendUtf8(result, isPair ? JoinSurrogates(utf16[i], utf16[i + 1]) : utf16[i]);
        i += isPair;
    }
    return result;
}

void AppendUtf8(std::string& text, char32_t codePoint)
{
    if (IsHighSurrogate(codePoint) || IsLowSurrogate(codePoint) || codePoint > 0x10FFFF)
        codePoint = ReplacementCharacter;
    if (codePoint < 0x80)
    {
        text += static_cast<char>(codePoint);
        return;
    }
    const int following = codePoint < 0x800 ? 1 : codePoint < 0x10000 ? 2 : 3;
    // Shifts ones into the low byte from above, one more than there are following bytes: C0, E0 or
    // F0.
    const char32_t lead = 0xFF00 >> (following + 1) & 0xFF;
    text += static_cast<char>(lead | codePoint >> (6 * following));
    // Six bits go into each byte, the highest first, so 0x20AC ends with 82 AC after its lead E2.
    for (int i = following - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (codePoint >> (6 * i) & 0x3F));
}

size_t Utf16Length(std::string_view utf8)
{
    size_t length = 0;
    // Counts as ToUtf16 would write, broken sequences included, but without making the text.
    while (!utf8.empty())
        length += TakeCodePoint(utf8) < 0x10000 ? 1 : 2;
    return length;
}

std::string ToLowerAscii(std::string_view text)
{
    std::string result(text);
    std::ranges::transform(result, result.begin(), ToLower);
    return result;
}

std::string ToUpperAscii(std::string_view text)
{
    std::string result(text);
    std::ranges::transform(result, result.begin(), ToUpper);
    return result;
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b)
{
    return std::ranges::equal(a, b, {}, ToLower, ToLower);
}

std::string_view Trim(std::string_view text)
{
    constexpr std::string_view WhiteSpace = " \t\n\v\f\r";
    const size_t first = text.find_first_not_of(WhiteSpace);
    // The result is a view into the caller's text, which must outlive it. For blanks alone it is
    // empty and points nowhere.
    if (first == std::string_view::npos)
        return {};
    return text.substr(first, text.find_last_not_of(WhiteSpace) - first + 1);
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with)
{
    std::string result;
    for (size_t found = text.find(what); found != std::string_view::npos; found = text.find(what))
    {
        result.append(text.substr(0, found)).append(with);
        // Moves past what was found, so inserted text is never searched and matches do not
        // overlap: "aa" to "b" turns "aaa" into "ba".
        text.remove_prefix(found + what.size());
    }
    return result.append(text);
}

} // namespace base
