/*
 * Turns an XML text asset into the list of credits lines. The constructor settles on a language
 * whose file exists and SetLanguage loads it: Read runs expat over the text, its callbacks gather
 * each entry as a map of strings in a Document, and LoadTextData drops entries for other shops and
 * converts the rest into TextEntries. Problems in the file are logged there and do not reach the
 * caller as a base::Error.
 */
#include "ui/widgets/texts/TextDataLoader.h"

#include "base/Errors.h"
#include "base/Parse.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/log/Log.h"
#include "text/Localisation.h"

#include <expat.h>

#include <algorithm>
#include <array>
#include <map>
#include <memory>

using engine::Log;

namespace
{

constexpr std::string_view ShopTag = "GOOGLE_PLAY";

/// The values of one entry by the names of their elements.
using Values = std::map<std::string, std::string, std::less<>>;

/// What the document holds, as far as the credits go.
struct Document
{
    int lists = 0; // how many there are; only the first counts
    std::vector<Values> entries;

    // 0 outside an entry, 1 directly inside it, 2 inside one of its fields, more for anything
    // nested deeper. Begin and End keep it in step.
    int depthInEntry = 0;
    std::string element;
};

void Begin(void* data, const XML_Char* name, const XML_Char**)
{
    auto& document = *static_cast<Document*>(data);
    const std::string_view element = name;
    // Inside an entry every element only adds depth, so a field that happens to be called "entry"
    // starts no new one.
    if (document.depthInEntry > 0)
    {
        ++document.depthInEntry;
        document.element = element;
    }
    else if (element == "credits_text_data_entries")
        ++document.lists;
    else if (element == "entry" && document.lists == 1)
    {
        document.depthInEntry = 1;
        document.entries.emplace_back();
    }
}

void End(void* data, const XML_Char*)
{
    auto& document = *static_cast<Document*>(data);
    // The closing tags outside an entry come here too, hence the floor at 0.
    document.depthInEntry = std::max(document.depthInEntry - 1, 0);
    document.element.clear();
}

void Text(void* data, const XML_Char* text, int length)
{
    auto& document = *static_cast<Document*>(data);
    // Depth 2 keeps out the white space between fields, which arrives at depth 1. Expat may
    // deliver one value in several calls, for instance around "&amp;", so the pieces are appended.
    if (document.depthInEntry == 2)
        document.entries.back()[document.element].append(text, static_cast<size_t>(length));
}

std::string LineOf(XML_Parser parser)
{
#ifdef XML_ATTR_DEPRECATED // later releases count further, and want nobody to ask the old way
    return std::to_string(XML_GetCurrentLineNumber64(parser));
#else
    return std::to_string(XML_GetCurrentLineNumber(parser));
#endif
}

Document Read(const std::string& text)
{
    Document document;
    // The smart pointer frees the parser on the throw below as well. The message there still needs
    // it for the line and the error code.
    const std::unique_ptr<XML_ParserStruct, decltype(&XML_ParserFree)> parser(XML_ParserCreate("UTF-8"),
                                                                              &XML_ParserFree);
    XML_SetUserData(parser.get(), &document);
    XML_SetElementHandler(parser.get(), &Begin, &End);
    XML_SetCharacterDataHandler(parser.get(), &Text);
    // The whole text goes in as one final piece, so an element left open at the end counts as an
    // error too.
    if (XML_Parse(parser.get(), text.data(), static_cast<int>(text.size()), XML_TRUE) != XML_STATUS_OK)
        throw base::FormatError("line " + LineOf(parser.get()) + ": " +
                                XML_ErrorString(XML_GetErrorCode(parser.get())));
    return document;
}

// Always gives one piece more than there are separators: "1,,0" becomes "1", "" and "0", and an
// empty text one empty piece. The pieces point into the text, which must outlive them.
std::vector<std::string_view> Split(std::string_view text, char separator)
{
    std::vector<std::string_view> pieces;
    for (size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

bool HasTag(std::string_view tags)
{
    // Tags are compared whole, so "GOOGLE_PLAY_X" does not count, while "OTHER GOOGLE_PLAY" does.
    return tags.empty() || std::ranges::count(Split(tags, ' '), ShopTag) > 0;
}

/// "r,g,b,a"; an empty piece is 0.
engine::Colour ToColour(std::string_view text)
{
    const std::vector<std::string_view> pieces = Split(text, ',');
    std::array<float, 4> parts{};
    // Pieces beyond the fourth are ignored. "1,,0.5,1" passes and gives a green of 0.
    if (pieces.size() < parts.size())
        throw base::FormatError("a colour has four parts");
    for (size_t i = 0; i < parts.size(); ++i)
        if (!pieces[i].empty())
            parts[i] = base::Parse<float>(pieces[i]);
    return {parts[0], parts[1], parts[2], parts[3]};
}

// Takes the map as non-const because [] adds an empty value for an element that the entry lacks; a
// missing "font_name" thus gives an empty name.
TextDataLoader::TextEntry ToEntry(Values& values)
{
    return {.m_textString = values["text_string"],
            .m_fontName = values["font_name"],
            .m_fontSize = base::Parse<int>(values["font_size"]),
            .m_colour = ToColour(values["colour"]),
            .m_iconPrefixName = values["icon_pre_fix_name"],
            .m_spacingPrefix = base::Parse<float>(values["spacing_prefix_hd"]),
            .m_spacingSuffix = base::Parse<float>(values["spacing_suffix_hd"])};
}

using Brenzo::Core::SystemLanguage;

/// Languages that files are named after.
constexpr std::pair<SystemLanguage, std::string_view> s_words[] = {
    {SystemLanguage::Arabic, "arabic"},         {SystemLanguage::ChineseSimplified, "chinese_simplified"},
    {SystemLanguage::French, "french"},         {SystemLanguage::German, "german"},
    {SystemLanguage::Italian, "italian"},       {SystemLanguage::Japanese, "japanese"},
    {SystemLanguage::Russian, "russian"},       {SystemLanguage::Spanish, "spanish"},
    {SystemLanguage::Portuguese, "portuguese"},
};

/// The one that all other texts are in: the device's, unless the player has chosen another.
SystemLanguage PlayersLanguage()
{
    const Localisation* texts = Localisation::Instance();
    // A language without a file name of its own, or no Localisation yet, ends in English.
    for (const auto& [language, word] : s_words)
        if (texts && texts->CurrentLanguage().starts_with(word)) // "portuguese_brazil" is Portuguese
            return language;
    return SystemLanguage::English;
}

} // namespace

// Checks the wished file before loading, since SetLanguage has no fallback of its own. If the
// English one is missing as well, an error is logged and TextEntries stays empty.
TextDataLoader::TextDataLoader(std::string fileNamePrefix, std::string fileName, bool translated)
    : m_fileNamePrefix(std::move(fileNamePrefix)), m_fileName(std::move(fileName))
{
    const SystemLanguage wish = translated ? PlayersLanguage() : SystemLanguage::English;
    const bool isThere = engine::Resources::Load<engine::TextAsset>(GetTextDataFileName(wish)) != nullptr;
    SetLanguage(isThere ? wish : SystemLanguage::English);
}

void TextDataLoader::SetLanguage(SystemLanguage language)
{
    LoadTextData(GetTextDataFileName(language));
}

// With the prefix "credits" and the name "data", German gives "credits_german_data". A language
// outside the table gets the English file.
std::string TextDataLoader::GetTextDataFileName(SystemLanguage language) const
{
    const auto* found = std::ranges::find(s_words, language, &std::pair<SystemLanguage, std::string_view>::first);
    const std::string_view word = found == std::end(s_words) ? "english" : found->second;
    return m_fileNamePrefix + "_" + std::string(word) + "_" + m_fileName;
}

void TextDataLoader::LoadTextData(const std::string& path)
{
    Log::Plain("Loading credits data: " + path);
    const auto* file = engine::Resources::Load<engine::TextAsset>(path);
    if (!file)
        return Log::Error("Credits data does not exist!");
    try
    {
        // Parsed in full before TextEntries is cleared, so a missing file, broken XML or a text
        // without a list leaves the earlier lines in place.
        Document document = Read(file->Text());
        if (document.lists == 0)
            return Log::Error("No 'credits text entry' node in the file!");
        if (document.lists > 1)
            Log::Error("More than one 'credits text entry'' node in the file!");
        TextEntries.clear();
        // Tags are tested before conversion, so a bad number in another shop's entry does no harm.
        // An error in an entry that is wanted ends the loop, and the lines added before it stay.
        for (Values& values : document.entries)
            if (HasTag(values["tags"]))
                TextEntries.push_back(ToEntry(values));
    }
    catch (const base::Error& error)
    {
        Log::Error(path + ": " + error.what());
    }
}
