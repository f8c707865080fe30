#include "backend/Names.h"

#include <algorithm>
#include <span>
#include <string>

namespace Backend
{
namespace
{

constexpr size_t MaxLength = 20; // characters

struct Range
{
    char32_t first;
    char32_t last;
};

/// Control characters, markup, and what changes the direction of the text around it.
constexpr Range Refused[] = {{0x00, 0x1f},   {0x7f, 0x9f},     {'<', '<'},       {'>', '>'},
                             {0x61c, 0x61c}, {0x200e, 0x200f}, {0x2028, 0x202e}, {0x2066, 0x2069}};
/// What leaves a gap or a hyphen, or nothing at all.
constexpr Range Blank[] = {{' ', ' '},       {0xa0, 0xa0},     {0xad, 0xad},     {0x34f, 0x34f},   {0x2000, 0x200d},
                           {0x202f, 0x202f}, {0x205f, 0x2064}, {0x3000, 0x3000}, {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}};

/// What the game's fonts draw like each letter of its name, Cyrillic and Greek ones among them. A capital "I" is a
/// small "l" there.
constexpr std::u32string_view Alike[] = {
    U"cC\u0441\u0421", U"oO0\u043e\u041e\u03bf\u039f", U"lLiI1|\u0456\u0406\u04cf\u04c0\u0399",
    U"dD\u0501",       U"mM\u043c\u041c\u039c",        U"eE\u0435\u0415\u0395"};
constexpr std::u32string_view GameName = U"coldmlle"; // the first of those alike
/// What stands between them as a letter of its own. Of all other characters the game draws signs, marks or nothing:
/// Latin, Greek, Cyrillic, Hebrew, Arabic, and those of East Asia.
constexpr Range Letters[] = {{'0', '9'},       {'A', 'Z'},       {'a', 'z'},       {0xc0, 0x24f},
                             {0x370, 0x52f},   {0x5d0, 0x5ea},   {0x620, 0x64a},   {0x66e, 0x6d3},
                             {0x1e00, 0x1fff}, {0x3041, 0x30ff}, {0x3400, 0x9fff}, {0xac00, 0xd7a3}};

bool IsIn(std::span<const Range> ranges, char32_t character)
{
    return std::ranges::any_of(ranges,
                               [=](const Range& range) { return character >= range.first && character <= range.last; });
}

/// Of UTF-8, which the disk may have damaged.
std::u32string CharactersOf(std::string_view text)
{
    std::u32string characters;
    for (const unsigned char byte : text)
        if ((byte & 0xc0) == 0x80 && !characters.empty())
            characters.back() = characters.back() << 6 | (byte & 0x3f);
        else
            characters += byte < 0x80 ? byte : byte & (byte < 0xe0 ? 0x1f : byte < 0xf0 ? 0x0f : 0x07);
    return characters;
}

/// In any case, with anything but letters between its own.
bool ReadsLikeTheGame(const std::u32string& name)
{
    std::u32string letters;
    for (char32_t character : name)
    {
        if (character >= 0xff01 && character <= 0xff5e) // as wide as an ideograph
            character -= 0xff01 - '!';
        const auto alike = std::ranges::find_if(
            Alike, [=](std::u32string_view all) { return all.find(character) != std::u32string_view::npos; });
        if (alike != std::end(Alike))
            letters += alike->front();
        else if (IsIn(Letters, character))
            letters += character;
    }
    return letters.find(GameName) != std::u32string::npos;
}

} // namespace

bool IsGoodName(std::string_view name)
{
    const std::u32string characters = CharactersOf(name);
    return characters.size() <= MaxLength &&
           std::ranges::none_of(characters, [](char32_t character) { return IsIn(Refused, character); }) &&
           !std::ranges::all_of(characters, [](char32_t character) { return IsIn(Blank, character); }) &&
           !ReadsLikeTheGame(characters);
}

} // namespace Backend
