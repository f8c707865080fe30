/*
 * Turns the JSON description of a font into one packed font. Both styles are first read into lists
 * of Part, each with a file, a face and a sorted set of letters. A text made from these lists goes
 * to the cache together with a function that does the slow work: finding the typefaces, cutting
 * them and packing them. A part without letters stands for a whole typeface, and every cut part
 * needs such a whole one in its own style.
 */
#include "pack/fonts/Fonts.h"

#include "base/Errors.h"
#include "base/Text.h"
#include "engine/assets/Folders.h"
#include "engine/controls/Font.h"
#include "engine/data/Json.h"
#include "pack/fonts/CutTypeface.h"

#include <unicode/ucnv.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <optional>
#include <vector>

using engine::DataNode;

namespace pack
{

namespace
{

/// Folders of the repository that decide what a font holds.
constexpr std::string_view FontCode[] = {"tools/pack/fonts", "src/engine/controls"};

/// Letters in everyday use: names of players are written with them. Each country has a list, in rows of 94, that begins
/// with the commonest.
struct Alphabet
{
    // Compared exactly with the language a typeface asks for. A language without an entry here
    // gets the letters of its texts only.
    std::string_view language;
    // The name under which ICU knows the converter.
    const char* encoding;
    // The last row that is taken, itself included.
    int lastRow;
};
constexpr Alphabet Alphabets[] = {
    {"japanese", "EUC-JP", 47}, {"chinese_simplified", "GBK", 55}, {"korean", "EUC-KR", 40}};

// Writes the codes of the wanted rows as bytes and lets ICU turn them into UTF-16. For Japanese
// these are rows 1 to 5 and 16 to 47, so 37 rows of 94 cells, 3478 codes in 6956 bytes.
std::u16string CommonLetters(const Alphabet& alphabet)
{
    constexpr int lastOfSigns = 5, firstOfWords = 16; // between them are lists of alphabets that others draw
    std::string bytes;
    for (int row = 1; row <= alphabet.lastRow; ++row)
        if (row <= lastOfSigns || row >= firstOfWords)
            for (int cell = 1; cell <= 94; ++cell)
                bytes += {static_cast<char>(row + 0xa0), static_cast<char>(cell + 0xa0)};
    // Has to start as success: ICU functions do nothing when they are handed a failure. That is
    // why one check after both calls is enough.
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UConverter, decltype(&ucnv_close)> converter(ucnv_open(alphabet.encoding, &error),
                                                                       &ucnv_close);
    // One unit for each byte is more than two-byte codes need; afterwards the text shrinks to the
    // length that ICU reports.
    std::u16string letters(bytes.size(), u'\0');
    letters.resize(static_cast<size_t>(ucnv_toUChars(converter.get(), letters.data(), int32_t(letters.size()),
                                                     bytes.data(), int32_t(bytes.size()), &error)));
    if (U_FAILURE(error))
        throw base::InvalidOperationError(std::string("There is no list of letters ") + alphabet.encoding);
    return letters;
}

/// A typeface, or those of its letters that are cut out.
struct Part
{
    std::string file;
    // Stays empty for a whole typeface; only CutTypeface is given it.
    std::string face;
    std::u16string letters; // in order; empty for all
};

/// Without what all languages share: Latin letters are the same everywhere.
std::u16string LettersOf(const std::string& language, const StringTables& texts)
{
    // Everything below U+2010 is dropped, so "A" goes and U+3042 stays. ICU writes U+FFFD for
    // codes that the encoding leaves unassigned.
    constexpr char16_t firstOwn = 0x2010, replacement = 0xfffd;
    std::u16string all = base::ToUtf16(texts.AllWords(language));
    for (const Alphabet& alphabet : Alphabets)
        if (alphabet.language == language)
            all += CommonLetters(alphabet);
    std::erase_if(all, [](char16_t letter) { return letter < firstOwn || letter == replacement; });
    return all;
}

// Keeps the order of the list, since that is the order in which typefaces are asked for a letter.
// A plain text means a whole typeface, an object means a cut one.
std::vector<Part> ReadParts(const DataNode& typefaces, const StringTables& texts)
{
    std::vector<Part> parts;
    for (const DataNode& typeface : typefaces.Items())
    {
        if (typeface.IsText())
        {
            parts.push_back({typeface.Text(), {}, {}});
            continue;
        }
        // Letters written out here skip the filter of LettersOf, so Latin ones among them stay.
        std::u16string letters = base::ToUtf16(typeface["letters"].Text());
        if (const std::string& language = typeface["language"].Text(); !language.empty())
            letters += LettersOf(language, texts);
        // std::ranges::unique removes only neighbours that are equal, so sorting comes first:
        // "baab" becomes "ab". The same set of letters also gives the same cache inputs, however
        // it was written.
        std::ranges::sort(letters);
        letters.erase(std::ranges::unique(letters).begin(), letters.end());
        // An empty list must not get through, because Part would then mean the whole typeface.
        if (letters.empty())
            throw base::FormatError(typeface.Place() + ": which letters?");
        parts.push_back({typeface["typeface"].Text(), typeface["face"].Text(), letters});
    }
    return parts;
}

/// Typefaces come from Debian's packages; the bundle carries them along.
std::string ReadTypeface(const std::string& name)
{
    // Only the file name counts, not its folder. A match that cannot be read is passed over and
    // the search goes on.
    for (const auto& entry : std::filesystem::recursive_directory_iterator("/usr/share/fonts"))
        if (entry.path().filename() == name)
            if (std::optional<std::string> bytes = engine::ReadWholeFile(entry.path()))
                return *std::move(bytes);
    throw base::FormatError("there is no typeface " + name + " below /usr/share/fonts");
}

// Gives one file for each part, in the same order.
std::vector<std::string> Collect(const std::vector<Part>& parts)
{
    std::vector<std::string> files;
    // The first whole typeface sets the line height for all cut ones, even for those listed before
    // it.
    const auto whole = std::ranges::find_if(parts, [](const Part& part) { return part.letters.empty(); });
    for (const Part& part : parts)
        if (part.letters.empty())
            files.push_back(ReadTypeface(part.file));
        else if (whole != parts.end())
            files.push_back(CutTypeface(ReadTypeface(part.file), part.face, part.letters, ReadTypeface(whole->file)));
        else
            throw base::FormatError("beside cut typefaces, a font needs a whole one");
    return files;
}

// The line breaks keep neighbouring fields apart: file "ab" with face "c" differs from file "a"
// with face "bc".
std::string InputsOf(const std::vector<Part>& parts)
{
    std::string inputs;
    for (const Part& part : parts)
        inputs += part.file + '\n' + part.face + '\n' + base::ToUtf8(part.letters) + '\n';
    return inputs;
}

} // namespace

std::string PackFont(const Source& source, const std::string& content, const StringTables& texts, Cache& cache)
{
    const DataNode font = engine::ParseJson(content, source.File());
    const std::vector<Part> normal = ReadParts(font["normal"], texts), bold = ReadParts(font["bold"], texts);
    try
    {
        return cache.Make(FontCode, InputsOf(normal) + '\n' + InputsOf(bold),
                          [&] { return engine::Font::Pack(Collect(normal), Collect(bold)); });
    }
    catch (const base::Error& error)
    {
        // Messages from finding and cutting typefaces know nothing of the description that asked
        // for them, so its file name is put in front.
        throw base::FormatError(source.File() + ": " + error.what());
    }
}

} // namespace pack
