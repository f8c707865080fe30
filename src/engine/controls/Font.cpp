#include "engine/controls/Font.h"

#include "base/Errors.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <array>
#include <cstring>
#include <map>
#include <unordered_map>

namespace engine
{

namespace
{

constexpr int FirstAtlasSize = 1024; // what the menus need: to grow takes longer than to begin so
constexpr int LargestAtlasSize = 2048;
constexpr int Gap = 1; // pixels between glyphs, so that none bleeds into the next
constexpr int LargestGlyph = 400;

// Works because the values of FontStyle are bits: Bold is 1, Italic 2 and BoldItalic 3. Reordering
// the enum would break it.
bool Has(FontStyle style, FontStyle part)
{
    return (static_cast<int>(style) & static_cast<int>(part)) != 0;
}

/// Slanted letters are the upright ones, pushed over.
void SetSlant(FT_Face face, FontStyle style)
{
    // FreeType counts in 16.16 fixed point, so 0x10000 is 1 and the slant is about 0.2: a point 10
    // pixels above the base line moves 2 to the right.
    constexpr FT_Fixed one = 0x10000, slant = one / 5;
    FT_Matrix matrix{one, Has(style, FontStyle::Italic) ? slant : 0, 0, one};
    // The transform stays with the face, so upright text has to set it too, or it would inherit
    // the slant of the last italic glyph.
    FT_Set_Transform(face, &matrix, nullptr);
}

/// Texts write a diamond where a star is to show, a dagger for a clock, and marks of direction take no room.
char32_t DrawnAs(char32_t character)
{
    // Both become the zero-width space.
    if (character == U'\u200e' || character == U'\u200f')
        return U'\u200b';
    if (character == U'†')
        return U'◷';
    return character == U'◆' ? U'★' : character;
}

/// Words, their syllables and the signs between them.
bool IsEastAsian(char32_t character)
{
    return (character >= 0x2e80 && character < 0xa000) || (character >= 0xac00 && character < 0xd7b0) ||
           (character >= 0xf900 && character < 0xfb00) || (character >= 0xff00 && character < 0xfff0);
}

std::vector<Ref<Font>>& StandIns()
{
    // Made at the first call, so it does not matter in which order the statics of different source
    // files are set up.
    static std::vector<Ref<Font>> fonts;
    return fonts;
}

/// Star and clock stand a little apart from their number, on whichever side a language has it.
float SpaceBeside(char32_t character, int size)
{
    // Tests the characters as texts write them, so it must be asked before DrawnAs exchanges them.
    // At size 20 a star gets 3 pixels on each side.
    return character == U'◆' || character == U'†' ? 0.15f * static_cast<float>(size) : 0.0f;
}

// The character fills the low 32 bits, the size starts at bit 32 and the style at bit 56. An A
// (0x41) of size 16 in bold gives 0x0100001000000041. Sizes must stay below 2^24 to keep clear of
// the style; the callers cap them at LargestGlyph.
uint64_t KeyOf(char32_t character, int size, FontStyle style)
{
    return uint64_t(character) | uint64_t(size) << 32 | uint64_t(style) << 56;
}

// Four bytes, lowest first: 300 becomes 2c 01 00 00. ReadBulk copies them straight into an
// integer, which fits little-endian machines.
void AppendNumber(std::string& bytes, size_t number)
{
    for (int shift = 0; shift < 32; shift += 8)
        bytes += static_cast<char>(number >> shift & 0xff);
}

} // namespace

struct Font::Faces
{
    std::vector<std::byte> file;  // FreeType reads from it as long as the faces live
    FT_Library library = nullptr; // one for each font: fonts are read on several threads
    // Normal at 0, bold at 1, each in order of preference.
    std::array<std::vector<FT_Face>, 2> byStyle;

    Faces()
    {
        if (FT_Init_FreeType(&library) != 0)
            throw base::InvalidOperationError("Typefaces cannot be read.");
    }
    // A copy would release the same library twice.
    Faces(const Faces&) = delete;
    Faces& operator=(const Faces&) = delete;
    // The body runs before the members go, so the file's bytes are still there while FreeType
    // closes the faces that read from them.
    ~Faces() { FT_Done_FreeType(library); } // with its faces
    const std::vector<FT_Face>& Of(FontStyle style) const
    {
        // Italic has no list of its own, as SetSlant makes it from these. A font without bold
        // files falls back to the normal ones.
        const auto& faces = byStyle[Has(style, FontStyle::Bold) ? 1 : 0];
        return faces.empty() ? byStyle[0] : faces;
    }
    FT_Face FaceWith(char32_t character, FontStyle style) const
    {
        // The first typeface that has the character wins; index 0 is FreeType's sign for a missing
        // glyph.
        for (const FT_Face face : Of(style))
            if (FT_Get_Char_Index(face, character) != 0)
                return face;
        return nullptr;
    }
    /// Of the font's own typefaces, else of a stand-in's.
    static FT_Face Find(const Font& font, char32_t character, FontStyle style)
    {
        // The font's own faces must be loaded by now, which Request checks before it comes here.
        FT_Face face = font.m_faces->FaceWith(character, style);
        if (!face && IsEastAsian(character))
            for (const Ref<Font>& other : StandIns())
                if (other && !face)
                {
                    other->Need();
                    face = other->m_faces ? other->m_faces->FaceWith(character, style) : nullptr;
                }
        return face;
    }
};

/// The atlas: glyphs in lines of alike heights.
struct Font::Sheet
{
    Texture texture{engine::Image(FirstAtlasSize, FirstAtlasSize)};
    std::unordered_map<uint64_t, Glyph> glyphs;
    // The next free place: x runs along the current line, y is where that line starts, and
    // lineHeight is its tallest glyph so far.
    int x = 0;
    int y = 0;
    int lineHeight = 0;

    int Size() const { return texture.Width(); }

    /// Where a glyph of that size goes; false when the atlas is full.
    bool TakePlace(int width, int height, int& placeX, int& placeY)
    {
        // With an atlas of 1024, a glyph 30 wide at x 1000 would need 1031, so it opens a new line
        // above the tallest glyph of this one.
        if (x + width + Gap > Size())
        {
            x = 0;
            y += lineHeight + Gap;
            lineHeight = 0;
        }
        if (y + height + Gap > Size())
            return false;
        placeX = x;
        placeY = y;
        x += width + Gap;
        lineHeight = std::max(lineHeight, height);
        return true;
    }
};

// Defined here, like the destructor, because the unique pointers need the full Faces and Sheet to
// delete them.
Font::Font() = default;

Font::~Font() = default;

Event<Font*>& Font::OnRebuilt()
{
    static Event<Font*> event;
    return event;
}

void Font::SetStandIns(std::vector<Ref<Font>> fonts)
{
    StandIns() = std::move(fonts);
}

// For each style the number of files, then each file's size and bytes. One normal file of 5 bytes
// and no bold one make 4 + 4 + 5 + 4 = 17 bytes.
std::string Font::Pack(const std::vector<std::string>& normal, const std::vector<std::string>& bold)
{
    std::string bytes;
    for (const auto& files : {normal, bold})
    {
        AppendNumber(bytes, files.size());
        for (const std::string& file : files)
        {
            AppendNumber(bytes, file.size());
            bytes += file;
        }
    }
    return bytes;
}

void Font::ReadBulk(std::span<const std::byte> file)
{
    // Filled on the side and handed over at the end, so an error on the way leaves m_faces as it
    // was.
    auto faces = std::make_unique<Faces>();
    faces->file.assign(file.begin(), file.end());
    // A view of the copy, not of the argument, since the faces go on reading from it.
    std::span<const std::byte> rest = faces->file;
    const auto number = [&] {
        if (rest.size() < 4)
            throw base::FormatError("The font is cut short.");
        uint32_t value = 0;
        std::memcpy(&value, rest.data(), 4);
        rest = rest.subspan(4);
        return value;
    };
    for (std::vector<FT_Face>& style : faces->byStyle)
        for (uint32_t left = number(); left > 0; --left)
        {
            const uint32_t size = number();
            FT_Face face = nullptr;
            // The size is compared first, so that FreeType never gets a range that runs past the
            // end of the file.
            if (size > rest.size() || FT_New_Memory_Face(faces->library, reinterpret_cast<const FT_Byte*>(rest.data()),
                                                         static_cast<FT_Long>(size), 0, &face) != 0)
                throw base::FormatError("The font holds a typeface that cannot be read.");
            style.push_back(face);
            rest = rest.subspan(size);
        }
    // Ascent and LineHeight take the first normal face without asking whether there is one.
    if (faces->byStyle[0].empty())
        throw base::FormatError("The font holds no typeface.");
    m_faces = std::move(faces);
}

void Font::DropBulk()
{
    // The sheet stays: glyphs drawn before can still be found and shown without the typefaces.
    m_faces.reset();
}

void Font::Request(std::u16string_view characters, int size, FontStyle style)
{
    KeepBulk(); // once written with, it stays: read again for a level's first text, it would hold up that frame
    if (!m_faces || size <= 0)
        return;
    if (!m_sheet)
        m_sheet = std::make_unique<Sheet>();
    // Find caps the size in the same way; otherwise the keys of large texts would not match.
    size = std::min(size, LargestGlyph);
    if (TryRequest(characters, size, style))
        return;
    // This drops the glyphs of other texts as well; they have to be requested again.
    Rebuild();
    TryRequest(characters, size, style); // what still finds no room is left out
}

bool Font::TryRequest(std::u16string_view characters, int size, FontStyle style)
{
    for (size_t i = 0; i < characters.size(); ++i)
    {
        char32_t character = characters[i];
        // Joins a surrogate pair: d83d and de00 give 0x10000 + 0xf400 + 0x200 = 0x1f600.
        if ((character & 0xfc00) == 0xd800 && i + 1 < characters.size())
            character = 0x10000 + ((character & 0x3ff) << 10) + (characters[++i] & 0x3ff);
        // The key holds the character as written, not as drawn, so that Find gets by with what
        // stands in the text.
        const uint64_t key = KeyOf(character, size, style);
        if (m_sheet->glyphs.contains(key))
            continue;
        const float space = SpaceBeside(character, size);
        character = DrawnAs(character);
        const FT_Face face = Faces::Find(*this, character, style);
        if (face)
            SetSlant(face, style);
        // A character that no face has, or that fails to load, is passed over without an entry,
        // and Find then returns null for it.
        if (!face || FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(size)) != 0 ||
            FT_Load_Char(face, character, FT_LOAD_RENDER | FT_LOAD_NO_HINTING) != 0)
            continue;
        const FT_GlyphSlot slot = face->glyph;
        const auto width = static_cast<int>(slot->bitmap.width);
        const auto height = static_cast<int>(slot->bitmap.rows);
        int x = 0, y = 0;
        if (!m_sheet->TakePlace(width, height, x, y))
            return false;
        // White with the glyph's coverage as alpha, so the colour of the corners alone tints the
        // letter.
        engine::Image picture(width, height, {1, 1, 1, 0});
        // FreeType's rows begin at the top, the picture's at the bottom: of 3 rows, row 0 goes to
        // row 2. The pitch may exceed the width, so it finds the row in the buffer.
        for (int row = 0; row < height; ++row)
            for (int column = 0; column < width; ++column)
                picture.pixels[static_cast<size_t>((height - 1 - row) * width + column) * 4 + 3] =
                    slot->bitmap.buffer[row * slot->bitmap.pitch + column];
        // A blank has no pixels to copy but still gets an entry below, for its advance.
        if (width > 0 && height > 0)
            m_sheet->texture.SetPixels(x, y, picture);
        const auto atlas = static_cast<float>(m_sheet->Size());
        // The linear advance is 16.16 fixed point and keeps fractions of a pixel. The box starts
        // at its lower edge: a top of 10 and a height of 13 put it at -3, below the base line.
        m_sheet->glyphs[key] = {static_cast<float>(slot->linearHoriAdvance) / 65536.0f + 2.0f * space,
                                {static_cast<float>(slot->bitmap_left) + space,
                                 static_cast<float>(slot->bitmap_top - height), static_cast<float>(width),
                                 static_cast<float>(height)},
                                {static_cast<float>(x) / atlas, static_cast<float>(y) / atlas,
                                 static_cast<float>(width) / atlas, static_cast<float>(height) / atlas}};
    }
    return true;
}

void Font::Rebuild()
{
    // Larger while it may grow; then what nobody shows any more makes room.
    const int size = std::min(m_sheet->Size() * 2, LargestAtlasSize);
    // Grows from 1024 to 2048 the first time; after that it stays at 2048 and is merely emptied.
    m_sheet->texture.SetPixels(engine::Image(size, size));
    m_sheet->glyphs.clear();
    m_sheet->x = m_sheet->y = m_sheet->lineHeight = 0;
    ++m_rebuilds;
    // Raised last, so that listeners meet an empty sheet and the new count, and can request their
    // characters again at once.
    OnRebuilt().Raise(this);
}

// The pointer outlasts further requests, as the map keeps its entries in place, but not a rebuild,
// which clears them.
const Font::Glyph* Font::Find(char32_t character, int size, FontStyle style) const
{
    if (!m_sheet)
        return nullptr;
    const auto found = m_sheet->glyphs.find(KeyOf(character, std::min(size, LargestGlyph), style));
    return found == m_sheet->glyphs.end() ? nullptr : &found->second;
}

float Font::Ascent(int size) const
{
    Need();
    if (!m_faces)
        return static_cast<float>(size);
    // Style plays no part: the first normal face decides. An ascender of 800 in 1000 units gives
    // 16 pixels at size 20.
    const FT_Face face = m_faces->byStyle[0].front();
    return static_cast<float>(face->ascender) / face->units_per_EM * static_cast<float>(size);
}

float Font::LineHeight(int size) const
{
    Need();
    if (!m_faces)
        return static_cast<float>(size);
    // The distance between base lines: a height of 1200 in 1000 units gives 24 pixels at size 20.
    const FT_Face face = m_faces->byStyle[0].front();
    return static_cast<float>(face->height) / face->units_per_EM * static_cast<float>(size);
}

const Texture& Font::Atlas() const
{
    return m_sheet ? m_sheet->texture : Texture::White();
}

} // namespace engine
