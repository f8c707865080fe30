#pragma once

#include "base/Decimal.h"
#include "base/Format.h"
#include "core/components/Singleton.h"
#include "core/config/SystemLanguageHeaderMappings.h"
#include "text/BidiMode.h"
#include "text/Culture.h"
#include "text/StringTable.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class ILanguageChangedHandler;

/// Texts in the player's language, by their keys.
///
///     label->SetText(Localisation::Translate("GENERAL_CANCEL"));
///     Localisation::TranslateWithParameter("COMPANION_LEVEL", level); // "Level {0}"
class Localisation final : public Brenzo::Core::Singleton<Localisation>
{
    ENGINE_TYPE_PLAIN(Localisation, engine::Component)

public:
    /// What a platform profile's language is called when there are no texts for it.
    static constexpr std::string_view UnsupportedLanguage = "unsupported";
    /// Stored once the player has chosen a language.
    static constexpr std::string_view PlayerLanguageKey = "PlayerLanguage";

    /// The player's choice is saved as a place in this list.
    static constexpr auto LanguageOrder = std::to_array<std::string_view>({
        "english",
        "french",
        "italian",
        "german",
        "spanish",
        "portuguese_brazil",
        "russian",
        "chinese_simplified",
        "chinese_traditional",
        "japanese",
        "korean",
        "danish",
        "dutch",
        "finnish",
        "indonesian",
        "norwegian",
        "turkish",
        "vietnamese",
        "swedish",
        "arabic",
        "thai",
        "malay",
        "spanish_mexico",
        "polish",
    });
    /// What to ask web servers for, for each of them.
    static constexpr auto LanguageAcceptHeaders = std::to_array<std::string_view>({
        "en,*;q=0.5",          "fr,en;q=0.7,*;q=0.5",    "it,en;q=0.7,*;q=0.5",
        "de,en;q=0.7,*;q=0.5", "es,en;q=0.7,*;q=0.5",    "pt,en;q=0.7,*;q=0.5",
        "ru,en;q=0.7,*;q=0.5", "zh-CN,en;q=0.7,*;q=0.5", "zh-TW,en;q=0.7,*;q=0.5",
        "ja,en;q=0.7,*;q=0.5", "ko,en;q=0.7,*;q=0.5",    "da,en;q=0.7,*;q=0.5",
        "nl,en;q=0.7,*;q=0.5", "fi,en;q=0.7,*;q=0.5",    "id,en;q=0.7,*;q=0.5",
        "nb,en;q=0.7,*;q=0.5", "tr,en;q=0.7,*;q=0.5",    "vi,en;q=0.7,*;q=0.5",
        "sv,en;q=0.7,*;q=0.5", "ar,en;q=0.7,*;q=0.5",    "th,en;q=0.7,*;q=0.5",
        "ms,en;q=0.7,*;q=0.5", "es-MX,en;q=0.7,*;q=0.5", "pl,en;q=0.7,*;q=0.5",
    });

    // Texts. Keys may come in any case. A missing one gives "#" and the key, so that it shows on the screen.
    static std::string Translate(std::string_view id);
    /// With "{0}", "{1}" filled in; unfilled when that fails.
    template <typename... Parameters>
    static std::string TranslateWithParameter(std::string_view id, const Parameters&... parameters)
    {
        const std::array<base::FormatArgument, sizeof...(Parameters)> list{base::FormatArgument(parameters)...};
        return TranslateWithParameter(id, std::span<const base::FormatArgument>(list));
    }
    static std::string TranslateWithParameter(std::string_view id, std::span<const base::FormatArgument> parameters);
    /// Whether there is a text under exactly this key.
    bool KeyExists(std::string_view key) const;

    // The language
    bool StringsLoaded() const { return m_stringTable.has_value(); }
    const std::string& CurrentLanguage() const { return m_currentLanguage; }
    void SetCurrentLanguage(std::string language) { m_currentLanguage = std::move(language); }
    static BidiMode GlobalBidiMode() { return s_globalBidiMode; }
    /// False, and nothing changed, when there are no texts in that language.
    bool SwitchLanguage(std::string_view language, bool saveLanguage);
    bool SwitchLanguage(int languageIndex);
    // To the neighbour in the order that has texts.
    void LoadNextLanguage() { LoadNeighbour(1); }
    void LoadPreviousLanguage() { LoadNeighbour(-1); }
    static int ClampLanguageOrderIndex(int index);

    // A handler is called in the order of joining, and once however often it joined.
    static void AddLanguageChangeHandler(ILanguageChangedHandler& handler);
    static void RemoveLanguageChangeHandler(ILanguageChangedHandler& handler);

    /// Starts with the saved language, else with the device's.
    void Initialise();
    /// Starts with the device's, and leaves the save alone: for telling why the game cannot start.
    static void InitialiseWithoutSave();
    /// The player's own choice, else what suits the device.
    std::string GetDefaultLanguage() const;
    /// For "de" and "AT".
    static std::string LanguageOfDevice(const std::string& language, const std::string& region);
    static std::string_view GetLocalID(Brenzo::Core::SystemLanguage systemLanguage);
    static std::string GetResourcePath(std::string_view language);
    /// The language whose texts it shows: in America, Spanish is the same.
    static std::string_view TextsOf(std::string_view language)
    {
        return language == "spanish_mexico" ? "spanish" : language;
    }
    /// Reads the current language again, with texts that were changed since.
    void ReloadAfterPayload() { Load(m_currentLanguage); }
    /// All texts of a language by their keys; none when there are none.
    using StringTable = std::unordered_map<std::string, StringTableEntry>;
    static std::optional<StringTable> ReadStringTable(std::string_view language);

    // What depends on the language besides its texts
    static std::string GetCurrentHeader();
    static Culture GetCurrentCulture();
    static std::string GetLocalisedPrice(const base::Decimal& price) { return GetCurrentCulture().FormatPrice(price); }
    static std::string_view GetAcceptableLanguage(std::string_view inputLanguage) { return inputLanguage; }

protected:
    void OnEnable() override { Initialise(); }

private:
    bool Load(std::string_view baseLanguage);
    static void PopulateStringDictionary(const StringTableData& data, StringTable& stringTable,
                                         std::string_view language);
    void UseLanguage(std::string_view language);
    void LoadNeighbour(int step);
    const StringTableEntry* Find(std::string_view id);
    static std::optional<size_t> OrderIndexOf(std::string_view language);

    std::string m_currentLanguage = "english";
    std::optional<StringTable> m_stringTable; // none until a language was read
    bool m_stringTableLoaded = false;

    static inline std::vector<ILanguageChangedHandler*> s_languageChangeHandlers;
    static inline bool s_isWithoutSave = false; // while it starts so
};
