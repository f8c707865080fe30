/*
 * Holds the string table of one language, answers lookups from it, and decides which language that
 * is. A table is built from the shipped strings with the differences for that language laid over
 * them, and replaces the old one only when it could be read. After that the language name and the
 * text direction are set, and then the handlers are called, so they find everything already in
 * place. The handler list and the direction are static and do not hang on an instance.
 */
#include "text/Localisation.h"

#include "base/Text.h"
#include "core/device/Parameters.h"
#include "core/platform/Platform.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "text/ILanguageChangedHandler.h"
#include "text/LocalisedAssetManager.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>

using Brenzo::Core::Parameters;
using Brenzo::Core::SystemLanguage;
using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

constexpr std::string_view s_resourcePath = "Localisation/strings_";

SystemLanguage SystemLanguageOf(std::string_view code)
{
    using enum SystemLanguage;
    // Codes are compared whole, without regard to case. Three of them stand for Norwegian.
    static constexpr std::pair<std::string_view, SystemLanguage> languages[] = {
        {"zh", Chinese},   {"da", Danish},     {"nl", Dutch},     {"fi", Finnish},    {"fr", French},
        {"de", German},    {"id", Indonesian}, {"it", Italian},   {"ja", Japanese},   {"ko", Korean},
        {"no", Norwegian}, {"nb", Norwegian},  {"nn", Norwegian}, {"pt", Portuguese}, {"ru", Russian},
        {"es", Spanish},   {"sv", Swedish},    {"th", Thai},      {"tr", Turkish},    {"vi", Vietnamese},
    };
    for (const auto& [languageCode, language] : languages)
        if (base::EqualsIgnoreCase(code, languageCode))
            return language;
    return English; // whatever else it is, the game starts in English
}

bool StartsWithIgnoreCase(std::string_view text, std::string_view start)
{
    // A text shorter than the start is cut to its own length and so compares unequal: "m" does not
    // start with "ms".
    return base::EqualsIgnoreCase(text.substr(0, start.size()), start);
}

bool IsOneOf(std::string_view text, std::initializer_list<std::string_view> others)
{
    return std::ranges::any_of(others, [&](std::string_view other) { return base::EqualsIgnoreCase(text, other); });
}

const StringTableDiffCatalogue* DiffsOf(std::string_view language)
{
    const engine::Ref<GameContext> game = GameContext::Instance();
    if (!game || !game->LocalisedAssetManager)
        return nullptr;
    // A language's own differences come first. Only "spanish_mexico" has another name to fall back
    // on, "spanish"; for the others the second search asks for the same name again.
    const StringTableDiffCatalogue* own = game->LocalisedAssetManager->FindStringTableDiff(language);
    return own ? own : game->LocalisedAssetManager->FindStringTableDiff(Localisation::TextsOf(language));
}

std::string WithLineBreaks(std::string_view value)
{
    // Turns the two characters backslash and n into one real line break.
    return base::Replace(value, "\\n", "\n");
}

} // namespace

// Texts

std::string Localisation::Translate(std::string_view id)
{
    // Without an instance the answer is the same as for a missing key. An entry "'=5" is shown as
    // "=5".
    Localisation* texts = Instance();
    const StringTableEntry* entry = texts ? texts->Find(id) : nullptr;
    if (!entry)
        return "#" + std::string(id);
    // A spreadsheet's way to write a text that begins like a formula.
    return entry->Value.starts_with("'=") ? entry->Value.substr(1) : entry->Value;
}

std::string Localisation::TranslateWithParameter(std::string_view id, std::span<const base::FormatArgument> parameters)
{
    std::string text = Translate(id);
    // The pattern is a copy because the result is written into `text`, which would otherwise be
    // read and overwritten at once.
    base::TryFormatList(text, std::string(text), parameters);
    return text;
}

const StringTableEntry* Localisation::Find(std::string_view id)
{
    // The first lookup may load the table, and with it call the language handlers. As long as no
    // table could be read, each lookup tries again.
    if (!m_stringTableLoaded)
        Initialise();
    if (!m_stringTable)
        return nullptr;
    // " general_cancel " is looked up as "GENERAL_CANCEL", so only keys stored in capitals can be
    // found. The returned pointer goes into the table and is good only until the next successful
    // `Load`.
    const auto found = m_stringTable->find(std::string(base::Trim(base::ToUpperAscii(id))));
    return found == m_stringTable->end() ? nullptr : &found->second;
}

bool Localisation::KeyExists(std::string_view key) const
{
    // Unlike `Find`, this neither loads a table nor changes the key: it is false until a table was
    // read.
    return m_stringTable && m_stringTable->contains(std::string(key));
}

// Tables

std::string Localisation::GetResourcePath(std::string_view language)
{
    if (language == "spanish_mexican")
        language = "spanish_mexico";
    // Ukrainian and Greek have tables but no place in `LanguageOrder`, so they can be loaded by
    // name but not saved or reached by index. Any other unknown name gives the path of the English
    // table.
    const bool hasTable = OrderIndexOf(language) || language == "ukrainian" || language == "greek";
    return std::string(s_resourcePath) + std::string(hasTable ? language : "english");
}

std::optional<Localisation::StringTable> Localisation::ReadStringTable(std::string_view language)
{
    const std::string path = GetResourcePath(language);
    const engine::AssetBundle* resources = engine::AssetBundle::Find(engine::AssetBundle::BuiltIn);
    if (!resources || !resources->Contains(path)) // a language without texts is nothing to worry about
        return std::nullopt;
    const auto* data = engine::Resources::Load<StringTableData>(path);
    if (!data)
        return std::nullopt;
    // The number is a count of buckets, not of entries: the table starts empty, with room for the
    // shipped strings without rehashing.
    StringTable table(data->Strings.size());
    PopulateStringDictionary(*data, table, language);
    return table;
}

bool Localisation::Load(std::string_view baseLanguage)
{
    std::optional<StringTable> table = ReadStringTable(baseLanguage);
    if (!table)
        return false;
    // Reached only with a complete table, so a failed load leaves the old texts in use. Neither
    // the language name nor the handlers are touched here; that is left to `UseLanguage`.
    m_stringTable = std::move(table);
    m_stringTableLoaded = true;
    return true;
}

void Localisation::PopulateStringDictionary(const StringTableData& data, StringTable& stringTable,
                                            std::string_view language)
{
    stringTable.clear();
    const StringTableDiffCatalogue* diff = DiffsOf(language);
    for (const StringTableEntry& shipped : data.Strings)
    {
        // Removal is checked first, so a key that is both removed and changed stays out.
        if (diff && diff->RemEntries.contains(shipped.Key))
            continue;
        StringTableEntry entry = shipped;
        if (diff)
            if (const auto changed = diff->DifEntries.find(entry.Key); changed != diff->DifEntries.end())
                entry.Value = changed->second.Value;
        // Done after the change is applied, so that changed texts get their line breaks too.
        entry.Value = WithLineBreaks(entry.Value);
        // Of two entries with one key the first stays. The warning uses `shipped.Key`, as `entry`
        // may have been moved away.
        if (!stringTable.try_emplace(shipped.Key, std::move(entry)).second)
            engine::Log::Warning("Attempted to insert a duplicate key \"" + shipped.Key + "\"");
    }
    if (!diff)
        return;
    for (const auto& [key, added] : diff->NewEntries)
    {
        // Added entries come last and replace what is there, even bringing back a removed key.
        // `entry` refers to the copy in the table, so the line breaks do not alter the differences
        // themselves.
        StringTableEntry& entry = stringTable[key] = added;
        entry.Value = WithLineBreaks(entry.Value);
    }
}

// The language

std::optional<size_t> Localisation::OrderIndexOf(std::string_view language)
{
    const auto found = std::ranges::find(LanguageOrder, language);
    return found == LanguageOrder.end() ? std::nullopt
                                        : std::optional(static_cast<size_t>(found - LanguageOrder.begin()));
}

void Localisation::Initialise()
{
    // Lets a lookup try again if neither load below succeeds.
    m_stringTableLoaded = false;
    const std::string language = GetDefaultLanguage();
    if (Load(language))
        UseLanguage(language);
    else
        Load(m_currentLanguage);
}

void Localisation::InitialiseWithoutSave()
{
    // Raised before `Instance()`, so that an `Initialise` run from `OnEnable` during that call
    // keeps away from the save too. It must be lowered again, or later calls would ignore the
    // player's choice.
    s_isWithoutSave = true;
    if (Localisation* texts = Instance(); texts && !texts->StringsLoaded())
        texts->Initialise();
    s_isWithoutSave = false;
}

std::string Localisation::GetDefaultLanguage() const
{
    if (s_isWithoutSave) // the parameters count a session in it
    {
        const platform::DeviceFacts device = platform::Platform::Current().ReadDeviceFacts();
        return LanguageOfDevice(device.defaultLanguage, device.locale);
    }
    if (KeyValueStorage::Contains(PlayerLanguageKey))
    {
        const int index = KeyValueStorage::GetValue(PlayerLanguageKey, 0);
        // A saved place outside the list counts as no choice. With 24 languages 23 is the last
        // good one; 24 falls through to the device's language. Since the place is what is saved,
        // moving entries in `LanguageOrder` would change what existing saves mean.
        if (index >= 0 && index < ListUtils::CountOf(LanguageOrder))
            return std::string(LanguageOrder[static_cast<size_t>(index)]);
    }
    return LanguageOfDevice(Parameters::Language(), Parameters::Locale());
}

std::string Localisation::LanguageOfDevice(const std::string& language, const std::string& region)
{
    // The special cases must come before the general table at the end, which knows neither regions
    // nor Malay. "es" with "MX" gives "spanish_mexico", while "es" with "ES" passes all of them
    // and gives "spanish".
    if (StartsWithIgnoreCase(language, "ms"))
        return "malay";
    if (IsOneOf(language, {"es"}) && IsOneOf(region, {"MX", "US", "LA"}))
        return "spanish_mexico";
    if (IsOneOf(language, {"zh"}) && IsOneOf(region, {"TW", "HK", "MO"}))
        return "chinese_traditional";
    // Indonesian goes by two codes, the present "id" and the older "in".
    if (StartsWithIgnoreCase(language, "id") || StartsWithIgnoreCase(language, "in"))
        return "indonesian";
    if (StartsWithIgnoreCase(language, "pt"))
        return "portuguese_brazil";
    return std::string(GetLocalID(SystemLanguageOf(language)));
}

std::string_view Localisation::GetLocalID(SystemLanguage systemLanguage)
{
    // These names must match those in `LanguageOrder`, since they are used for the resource path
    // and for the saved place.
    switch (systemLanguage)
    {
    // Chinese without a known script counts as simplified. For a device, the regions with
    // traditional script were already picked out in `LanguageOfDevice`.
    case SystemLanguage::Chinese:
    case SystemLanguage::ChineseSimplified:
        return "chinese_simplified";
    case SystemLanguage::ChineseTraditional:
        return "chinese_traditional";
    case SystemLanguage::Danish:
        return "danish";
    case SystemLanguage::Dutch:
        return "dutch";
    case SystemLanguage::Finnish:
        return "finnish";
    case SystemLanguage::French:
        return "french";
    case SystemLanguage::German:
        return "german";
    case SystemLanguage::Indonesian:
        return "indonesian";
    case SystemLanguage::Italian:
        return "italian";
    case SystemLanguage::Japanese:
        return "japanese";
    case SystemLanguage::Korean:
        return "korean";
    case SystemLanguage::Norwegian:
        return "norwegian";
    case SystemLanguage::Portuguese:
        return "portuguese_brazil";
    case SystemLanguage::Russian:
        return "russian";
    case SystemLanguage::Spanish:
        return "spanish";
    case SystemLanguage::Swedish:
        return "swedish";
    case SystemLanguage::Thai:
        return "thai";
    case SystemLanguage::Turkish:
        return "turkish";
    case SystemLanguage::Vietnamese:
        return "vietnamese";
    default:
        return "english";
    }
}

bool Localisation::SwitchLanguage(std::string_view language, bool saveLanguage)
{
    // Loading comes first, so that a failure leaves the save, the language and the handlers alone.
    if (!Load(language))
        return false;
    // A language without a place in the order is used but cannot be saved.
    if (const std::optional<size_t> index = OrderIndexOf(language); index && saveLanguage)
        KeyValueStorage::SetValue(PlayerLanguageKey, static_cast<int>(*index));
    UseLanguage(language);
    return true;
}

bool Localisation::SwitchLanguage(int languageIndex)
{
    // Switching by index never saves, and neither do the steps of `LoadNeighbour`, which come
    // through here.
    return languageIndex >= 0 && languageIndex < ListUtils::CountOf(LanguageOrder) &&
           SwitchLanguage(LanguageOrder[static_cast<size_t>(languageIndex)], false);
}

void Localisation::UseLanguage(std::string_view language)
{
    m_currentLanguage = language;
    // Set before the handlers run, because some of them read the direction.
    s_globalBidiMode = language == "arabic" ? BidiMode::RightToLeft : BidiMode::Off;
    // A handler may switch off objects whose own handlers leave with them.
    const std::vector<ILanguageChangedHandler*> handlers = s_languageChangeHandlers;
    // The loop goes over the copy but asks the live list before each call: a handler that left
    // meanwhile is skipped, and one that joined meanwhile waits for the next change.
    for (ILanguageChangedHandler* handler : handlers)
        if (std::ranges::find(s_languageChangeHandlers, handler) != s_languageChangeHandlers.end())
            handler->OnLanguageChanged();
}

int Localisation::ClampLanguageOrderIndex(int index)
{
    const int count = ListUtils::CountOf(LanguageOrder);
    // Goes round rather than stopping at the ends: with 24 languages -1 becomes 23 and 24 becomes
    // 0.
    return index < 0 ? count - 1 : index >= count ? 0 : index;
}

void Localisation::LoadNeighbour(int step)
{
    const std::optional<size_t> current = OrderIndexOf(m_currentLanguage);
    // The current language is not counted, so the search ends before coming back to it: 23 tries
    // out of 24.
    const int others = ListUtils::CountOf(LanguageOrder) - (current ? 1 : 0);
    // When the current language is not in the order, the start is chosen so that the first step
    // lands on an end: -1 + 1 is 0, and 0 - 1 goes round to 23.
    int index = current ? static_cast<int>(*current) : step > 0 ? -1 : 0;
    for (int tried = 0; tried < others; ++tried)
    {
        index = ClampLanguageOrderIndex(index + step);
        // Languages that cannot be loaded are passed over. If none can, everything stays as it
        // was.
        if (SwitchLanguage(index))
            return;
    }
}

void Localisation::AddLanguageChangeHandler(ILanguageChangedHandler& handler)
{
    // The list keeps a bare pointer and does not own the handler, which must therefore leave
    // before it is destroyed.
    ListUtils::AddIfNotExist(s_languageChangeHandlers, &handler);
}

void Localisation::RemoveLanguageChangeHandler(ILanguageChangedHandler& handler)
{
    ListUtils::FastErase(s_languageChangeHandlers, &handler);
}

// What depends on the language besides its texts

std::string Localisation::GetCurrentHeader()
{
    const Localisation* texts = Instance();
    const std::optional<size_t> index = texts ? OrderIndexOf(texts->m_currentLanguage) : std::nullopt;
    // Both lists must keep the same order and length, as one index serves for both. A language
    // outside the order, or no instance at all, gets the first header, the English one.
    return std::string(LanguageAcceptHeaders[index.value_or(0)]);
}

Culture Localisation::GetCurrentCulture()
{
    const std::string tag = Brenzo::Core::SystemLanguageHeaderMappings::GetCodeFromHeaderString(GetCurrentHeader());
    // Malay uses the Indonesian culture, for prices as well as for capitals.
    return Culture(base::EqualsIgnoreCase(tag, "ms") ? "id" : tag);
}
