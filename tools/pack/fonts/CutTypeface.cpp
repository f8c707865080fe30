/*
 * Builds a small OpenType file with only the wanted letters of a typeface. CutTypeface looks each
 * letter up through FreeType, has OutlineWriter turn its curves into a glyph program, and collects
 * letters, outlines and widths in step, so that a glyph has the same number in every table.
 * OutlineTable, LetterTable, LineTable and CopyTable make the larger tables, and FileOf joins all
 * of them behind a directory. The line heights come from a second typeface, the neighbour.
 */
#include "pack/fonts/CutTypeface.h"

#include "base/Errors.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H
#include FT_TRUETYPE_TAGS_H

#include <cmath>
#include <map>
#include <memory>
#include <vector>

namespace pack
{

namespace
{

/// Numbers of font files: the highest byte first.
class FontBytes
{
public:
    // The type of the argument decides how many bytes are written, hence the casts at the calls:
    // uint16_t(258) gives 1 and 2. Negative numbers come out in two's complement.
    template <typename Number>
    void Add(Number number)
    {
        for (size_t byte = sizeof(Number); byte-- > 0;)
            m_bytes += static_cast<char>(static_cast<uint64_t>(number) >> byte * 8 & 0xff);
    }
    void Add(const std::string& bytes) { m_bytes += bytes; }
    void Set16(size_t place, int number)
    {
        m_bytes[place] = static_cast<char>(number >> 8);
        m_bytes[place + 1] = static_cast<char>(number);
    }
    size_t Size() const { return m_bytes.size(); }
    const std::string& Bytes() const { return m_bytes; }

private:
    std::string m_bytes;
};

class Library
{
public:
    Library()
    {
        if (FT_Init_FreeType(&m_library) != 0)
            throw base::InvalidOperationError("Typefaces cannot be read.");
    }
    Library(const Library&) = delete;
    Library& operator=(const Library&) = delete;
    ~Library() { FT_Done_FreeType(m_library); } // with its faces

    /// Without a name, the first of the file.
    FT_Face Open(const std::string& file, std::string_view name)
    {
        FT_Long count = 1;
        for (FT_Long i = 0; i < count; ++i)
        {
            FT_Face face = nullptr;
            // FreeType reads from these bytes without copying them, so the file must outlive the
            // face.
            if (FT_New_Memory_Face(m_library, reinterpret_cast<const FT_Byte*>(file.data()),
                                   static_cast<FT_Long>(file.size()), i, &face) != 0)
                break;
            if (name.empty() || name == face->family_name)
                return face;
            // How many faces there are is known only once one is open.
            count = face->num_faces;
            FT_Done_Face(face);
        }
        throw base::FormatError("there is no typeface '" + std::string(name) + "' in the file");
    }

private:
    FT_Library m_library = nullptr;
};

/// An outline as a program of a Compact Font Format: moves, lines and curves, each from where the last one ended.
class OutlineWriter
{
public:
    static std::string Write(FT_Outline& outline)
    {
        OutlineWriter writer;
        // FreeType hands the writer back to each step as a bare pointer. A step that returns
        // anything but 0 stops the walk, which is how quadratic curves lead to the error below.
        const FT_Outline_Funcs steps{
            .move_to = [](const FT_Vector* to, void* self) { return Self(self).Step(MoveTo, {to}); },
            .line_to = [](const FT_Vector* to, void* self) { return Self(self).Step(LineTo, {to}); },
            .conic_to = [](const FT_Vector*, const FT_Vector*, void*) { return 1; }, // not in this format
            .cubic_to = [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to,
                           void* self) { return Self(self).Step(CurveTo, {a, b, to}); },
            .shift = 0,
            .delta = 0};
        if (FT_Outline_Decompose(&outline, &steps, &writer) != 0)
            throw base::FormatError("only typefaces with cubic curves can be cut");
        writer.m_program += End;
        return std::move(writer.m_program);
    }

private:
    static constexpr char LineTo = 5, CurveTo = 8, End = 14, MoveTo = 21;

    static OutlineWriter& Self(void* self) { return *static_cast<OutlineWriter*>(self); }
    int Step(char what, std::initializer_list<const FT_Vector*> points)
    {
        // Control points count too: each point is written as its distance from the one before.
        // After (100, 50), a line to (100, 250) becomes 0, 200, LineTo.
        for (const FT_Vector* point : points)
        {
            AddNumber(static_cast<int>(point->x - m_pen.x));
            AddNumber(static_cast<int>(point->y - m_pen.y));
            m_pen = *point;
        }
        m_program += what;
        return 0;
    }
    // Small numbers take fewer bytes: 100 becomes 239; 200 becomes 247 and 92, as 200 - 108 = 92;
    // 1000 becomes 250 and 124, as 892 carries 3 into the first byte. Others take three bytes and
    // must fit into 16 bits.
    void AddNumber(int number)
    {
        FontBytes bytes;
        if (std::abs(number) <= 107)
            bytes.Add(uint8_t(number + 139));
        else if (std::abs(number) <= 1131)
            bytes.Add(uint16_t((number > 0 ? 247 : 251) * 256 + std::abs(number) - 108));
        else
        {
            bytes.Add(uint8_t(28));
            bytes.Add(int16_t(number));
        }
        m_program += bytes.Bytes();
    }

    std::string m_program;
    FT_Vector m_pen{};
};

/// The parts of a Compact Font Format come in lists that say where each begins.
std::string ListOf(const std::vector<std::string>& parts)
{
    FontBytes list;
    list.Add(uint16_t(parts.size()));
    if (parts.empty())
        return list.Bytes();
    list.Add(uint8_t(4)); // bytes of each place
    // Places count from 1, and a last one marks the end: parts of 3 and 5 bytes give 1, 4 and 9.
    uint32_t place = 1;
    list.Add(place);
    for (const std::string& part : parts)
        list.Add(place += static_cast<uint32_t>(part.size()));
    for (const std::string& part : parts)
        list.Add(part);
    return list.Bytes();
}

std::string OutlineTable(const std::vector<std::string>& outlines)
{
    constexpr uint8_t names = 15, programs = 17, settings = 18; // what the places are of
    // The length is given because the text contains a zero byte, where it would otherwise end.
    const std::string start("\x01\x00\x04\x04", 4);
    const std::string name = ListOf({"Cut"});
    const std::string noStrings = ListOf({}), noRoutines = ListOf({});
    FontBytes glyphNames;
    glyphNames.Add(uint8_t(2)); // one range, all but the first glyph
    glyphNames.Add(uint16_t(1));
    // A range counts the glyphs after its first: 4 outlines, less the one for missing letters,
    // give 2. Fewer than 2 outlines would wrap around, which CutTypeface rules out.
    glyphNames.Add(uint16_t(outlines.size() - 2));
    const std::string glyphs = ListOf(outlines);

    // The record holds places that depend on its own length. Every number in it therefore takes
    // five bytes, whatever its value, so that places(0) is as long as the final record and can be
    // measured first.
    const auto places = [&](size_t end) {
        FontBytes record;
        const auto add = [&](size_t number) {
            record.Add(uint8_t(29));
            record.Add(uint32_t(number));
        };
        add(end);
        record.Add(names);
        add(end + glyphNames.Size());
        record.Add(programs);
        add(0);
        add(end + glyphNames.Size() + glyphs.size());
        record.Add(settings);
        return ListOf({record.Bytes()});
    };
    const size_t end = start.size() + name.size() + places(0).size() + noStrings.size() + noRoutines.size();
    return start + name + places(end) + noStrings + noRoutines + glyphNames.Bytes() + glyphs;
}

/// Which glyph shows which letter. Both are in the same order.
std::string LetterTable(const std::vector<char16_t>& letters)
{
    struct Range
    {
        uint32_t first, last, glyph;
    };
    std::vector<Range> ranges;
    // Neighbouring letters share a range, as their glyphs are numbered in a row too: a, b, c and x
    // give a to c from glyph 1, and x from glyph 4. The format wants ascending ranges, so the
    // letters must come sorted.
    for (uint32_t i = 0; i < letters.size(); ++i)
        if (!ranges.empty() && ranges.back().last + 1 == letters[i])
            ++ranges.back().last;
        else
            ranges.push_back({letters[i], letters[i], i + 1});
    FontBytes table;
    table.Add(uint16_t(0)); // version
    table.Add(uint16_t(1)); // one way to number letters:
    table.Add(uint16_t(3));
    table.Add(uint16_t(10)); // that of Unicode
    table.Add(uint32_t(12)); // where it begins
    table.Add(uint16_t(12)); // in ranges
    table.Add(uint16_t(0));
    table.Add(uint32_t(16 + ranges.size() * 12));
    table.Add(uint32_t(0)); // for any language
    table.Add(uint32_t(ranges.size()));
    for (const Range& range : ranges)
    {
        table.Add(range.first);
        table.Add(range.last);
        table.Add(range.glyph);
    }
    return table.Bytes();
}

std::string CopyTable(FT_Face face, FT_ULong tag)
{
    FT_ULong size = 0;
    // Without a buffer, this only asks for the size. If the table is missing, the second call
    // fails.
    FT_Load_Sfnt_Table(face, tag, 0, nullptr, &size);
    std::string table(size, '\0');
    if (FT_Load_Sfnt_Table(face, tag, 0, reinterpret_cast<FT_Byte*>(table.data()), &size) != 0)
        throw base::FormatError("the typeface lacks a table");
    return table;
}

std::string LineTable(FT_Face face, FT_Face neighbour, size_t glyphs)
{
    constexpr size_t ascender = 4, descender = 6, gap = 8, widths = 34; // places in the table
    // Each typeface has units of its own: 1900 of 2048 become 927 of 1000.
    const auto scaled = [&](int height) { return height * face->units_per_EM / neighbour->units_per_EM; };
    FontBytes table;
    table.Add(CopyTable(face, TTAG_hhea));
    table.Set16(ascender, scaled(neighbour->ascender));
    table.Set16(descender, scaled(neighbour->descender));
    // A descender below the baseline is negative, so adding it takes its depth off the line
    // height.
    table.Set16(gap, scaled(neighbour->height - neighbour->ascender + neighbour->descender));
    // The table of widths has an entry for each glyph, and readers rely on this count to find
    // them.
    table.Set16(widths, static_cast<int>(glyphs));
    return table.Bytes();
}

std::string FileOf(const std::map<FT_ULong, std::string>& tables)
{
    FontBytes file;
    file.Add(uint32_t(TTAG_OTTO));
    file.Add(uint16_t(tables.size()));
    file.Add(uint16_t(0)); // help for a search that nobody makes
    file.Add(uint32_t(0));
    // The directory takes 12 bytes and 16 more for each table: with 7, the first begins at 124.
    // The map keeps the tags in ascending order, as the format asks, and both loops follow it, so
    // that places and contents match.
    size_t place = 12 + tables.size() * 16;
    for (const auto& [tag, table] : tables)
    {
        file.Add(uint32_t(tag));
        file.Add(uint32_t(0)); // a checksum: bundles have their own
        file.Add(uint32_t(place));
        file.Add(uint32_t(table.size()));
        place += table.size();
    }
    for (const auto& [tag, table] : tables)
        file.Add(table);
    return file.Bytes();
}

} // namespace

std::string CutTypeface(const std::string& file, std::string_view face, std::u16string_view letters,
                        const std::string& neighbour)
{
    Library library;
    const FT_Face source = library.Open(file, face);
    // Its program is End alone, so it draws nothing.
    std::vector<std::string> outlines = {std::string(1, '\x0e')}; // the first glyph stands for missing ones
    std::vector<char16_t> drawn;
    FontBytes widths;
    widths.Add(uint32_t(0));
    for (const char16_t letter : letters)
    {
        const FT_UInt glyph = FT_Get_Char_Index(source, letter);
        // Skipped before anything is added, so that letters, outlines and widths stay in step.
        if (glyph == 0)
            continue;
        // Unscaled, so that outlines and widths keep the units that the copied head table states.
        if (FT_Load_Glyph(source, glyph, FT_LOAD_NO_SCALE) != 0)
            throw base::FormatError("the typeface has a broken glyph");
        drawn.push_back(letter);
        // The next load reuses the glyph's memory, so the outline is written out at once.
        outlines.push_back(OutlineWriter::Write(source->glyph->outline));
        widths.Add(uint16_t(source->glyph->metrics.horiAdvance));
        widths.Add(int16_t(source->glyph->metrics.horiBearingX));
    }
    if (drawn.empty())
        throw base::FormatError("the typeface has none of the letters");
    FontBytes count;
    count.Add(uint32_t(0x5000)); // version
    count.Add(uint16_t(outlines.size()));
    return FileOf({{TTAG_CFF, OutlineTable(outlines)},
                   {TTAG_cmap, LetterTable(drawn)},
                   {TTAG_head, CopyTable(source, TTAG_head)},
                   {TTAG_hhea, LineTable(source, library.Open(neighbour, {}), outlines.size())},
                   {TTAG_hmtx, widths.Bytes()},
                   {TTAG_maxp, count.Bytes()},
                   {TTAG_name, CopyTable(source, TTAG_name)}}); // with the licence
}

} // namespace pack
