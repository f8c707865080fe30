// What translators have to keep to.

#include "base/Text.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Folders.h"
#include "engine/assets/TextAsset.h"
#include "engine/controls/Font.h"
#include "support/Folders.h"
#include "support/Shipped.h"
#include "text/GlobalFontList.h"
#include "text/RegisterTypes.h"
#include "text/StringTable.h"
#include "text/bidi/BidiEmbedding.h"
#include "text/bidi/UnicodeData.h"

#include <gmock/gmock.h>

#include <fstream>
#include <map>
#include <optional>
#include <regex>
#include <set>

using namespace testing;

namespace
{

using Texts = std::map<std::string, std::string>;

// The engine and the tables are loaded once for a whole suite, as loading them for each test would
// be slow. Tests only read s_texts, so they may run in any order.
class ShippedTexts : public Test
{
protected:
    static void SetUpTestSuite()
    {
        // The types must be known before the first table is loaded, and the engine must stand
        // before Resources is asked.
        RegisterTextTypes();
        engine::EngineSettings settings;
        settings.contentFolder = (BuildRoot() / "content").string();
        s_engine.emplace(settings);
        for (const std::string& language : ShippedLanguages())
            s_texts[language] = Load(language);
    }
    static void TearDownTestSuite() { s_engine.reset(); }

    static Texts Load(const std::string& language)
    {
        const auto* table = engine::Resources::Load<StringTableData>("Localisation/strings_" + language);
        if (!table)
            throw std::runtime_error(language + " has no texts");
        // With less_equal, equal neighbours count as unsorted too, so the keys must strictly rise:
        // A, B passes, while A, A and B, A fail.
        EXPECT_TRUE(std::ranges::is_sorted(table->Strings, std::ranges::less_equal(), &StringTableEntry::Key))
            << language << " is not in the order of its keys";
        Texts texts;
        // emplace keeps the first of two equal keys, so a key that is there twice leaves the map
        // smaller than the table, which the count below finds.
        for (const StringTableEntry& entry : table->Strings)
            texts.emplace(entry.Key, entry.Value);
        EXPECT_EQ(texts.size(), table->Strings.size()) << language << " has a key twice";
        return texts;
    }
    // Collects placeholders such as {0}, {0:00} or [NAME] with how often each occurs, but not
    // where. "{0} of {1}" therefore matches "{1} of {0}", while a text that uses {0} twice does
    // not match one that uses it once. A format inside the braces has to be the same as well.
    static std::multiset<std::string> PlaceholdersOf(const std::string& text)
    {
        static const std::regex placeholder(R"(\{\d[^}]*\}|\[[A-Za-z_]+\])");
        std::multiset<std::string> found;
        for (std::sregex_iterator match(text.begin(), text.end(), placeholder), end; match != end; ++match)
            found.insert(match->str());
        return found;
    }

    static inline std::optional<engine::Engine> s_engine;
    static inline std::map<std::string, Texts> s_texts;
};

TEST_F(ShippedTexts, AreTheSameInEveryLanguage)
{
    const Texts& english = s_texts["english"];
    // Looks both ways: for keys that English lacks, and for English keys that a language lacks.
    // Only keys found in both can have their placeholders compared.
    for (const auto& [language, texts] : s_texts)
    {
        for (const auto& [key, text] : texts)
            EXPECT_TRUE(english.contains(key)) << language << " translates " << key << ", which English lacks";
        for (const auto& [key, text] : english)
        {
            const auto translated = texts.find(key);
            if (translated == texts.end())
                ADD_FAILURE() << key << " is missing in " << language;
            else
                EXPECT_EQ(PlaceholdersOf(translated->second), PlaceholdersOf(text)) << key << " in " << language;
        }
    }
}

TEST_F(ShippedTexts, AreSpanishOnDevicesInAmericaToo)
{
    EXPECT_EQ(Load("spanish_mexico"), s_texts["spanish"]);
}

/// "Piercing" in the armory is "Piercing rifle rounds" among the prizes: only its ending may change.
TEST_F(ShippedTexts, CallAmmunitionTheSameEverywhere)
{
    // Counted in bytes, not letters: "Piercing" is looked for as "pierc", but a letter outside
    // ASCII takes two bytes or more in UTF-8, so less of its ending is cut.
    constexpr size_t ending = 3;
    for (const auto& [language, texts] : s_texts)
        for (const auto& [key, prize] : texts)
            if (const size_t kind = key.find("SPECIAL_AMMO_TITLE_"); kind != key.npos && kind > 0)
            {
                // The rest of the key from SPECIAL_AMMO_TITLE_ on is the key of the name itself.
                // Keys that begin with it are left out by kind > 0, and at() throws if there is no
                // such name.
                const std::string name = texts.at(key.substr(kind));
                EXPECT_THAT(base::ToLowerAscii(prize),
                            HasSubstr(base::ToLowerAscii(name.substr(0, name.size() - ending))))
                    << key << " in " << language;
            }
}

TEST_F(ShippedTexts, HaveAllTheirLettersInTheFont)
{
    // A letter that is missing would just not be there.
    auto* fonts = engine::Resources::Load<GlobalFontList>("GlobalFontList");
    std::string names; // each language is offered in its own letters
    for (const auto& [language, texts] : s_texts)
        names += texts.at("SETTINGS_THIS_LANGUAGE");
    for (const auto& [language, texts] : s_texts)
    {
        // A language without fonts of its own must not be checked against the override that the
        // language before it left active.
        if (!fonts->SetActiveOverride(language))
            fonts->UnsetActiveOverride();
        engine::Font* font = fonts->GetFont("Main");
        std::string all =
            names + engine::Resources::Load<engine::TextAsset>("Credits/Credits_" + language + "_ColdMile")->Text();
        for (const auto& [key, text] : texts)
            all += text + '\n';
        BidiContext context;
        // The font is asked for the characters that come out of here, not for those in the table,
        // since right-to-left texts can be changed on the way.
        BidiEmbedding::ProcessRTL(base::ToUtf16(all), BidiMode::DetectFromText, true, context);
        for (const char16_t letter : std::set(context.Text.begin(), context.Text.end()))
        {
            // Line breaks, which were also put between the texts above, and NonChar are not drawn,
            // so the font need not have them.
            if (letter < u' ' || letter == UnicodeData::NonChar)
                continue;
            for (const engine::FontStyle style : {engine::FontStyle::Normal, engine::FontStyle::Bold})
            {
                // Find only looks for what was requested before, with the same size and style.
                font->Request({&letter, 1}, 8, style);
                EXPECT_NE(font->Find(letter, 8, style), nullptr) << std::hex << int(letter) << " in " << language;
            }
        }
    }
}

// Being a suite of its own, it has its own name for a test filter, and the set-up it inherits runs
// again for it.
class LongShippedTexts : public ShippedTexts
{};

/// A key may take any way to its label, so whatever the game's code writes in capitals counts as one.
TEST_F(LongShippedTexts, ExistForAllThatTheGameWritesInCapitals)
{
    const std::set<std::string> foldersWithoutTexts = {"app", "base", "core", "engine", "platform"};
    // Words in capitals that the code uses for something other than a text.
    const std::set<std::string> noKeys = {"CARN",  "DIFF", "FADES",   "GOLD", "GOOGLE_PLAY", "GRADED",
                                          "LTEID", "PREV", "NOTHING", "SILV", "TIGER",       "UNTAMED"};
    // Needs at least four characters, so "RUN" is passed over here, and the last one must not be
    // an underscore, which leaves out beginnings such as "GACHA_".
    const std::regex capitals(R"re("([A-Z][A-Z0-9_]{2,}[A-Z0-9])")re");
    for (const auto& file : std::filesystem::recursive_directory_iterator(SourceRoot() / "src"))
    {
        if (!file.is_regular_file() ||
            foldersWithoutTexts.contains(file.path().lexically_relative(SourceRoot() / "src").begin()->string()))
            continue;
        std::ifstream stream(file.path());
        for (std::string line; std::getline(stream, line);)
        {
            // Drops comments at the end of a line, so that words quoted in them do not count.
            // Without a // find gives npos, and substr keeps the whole line.
            const std::string code = line.substr(0, line.find("//"));
            for (std::sregex_iterator match(code.begin(), code.end(), capitals), end; match != end; ++match)
                EXPECT_TRUE(s_texts["english"].contains((*match)[1]) || noKeys.contains((*match)[1]))
                    << (*match)[1] << " in " << file.path().filename() << " has no text";
        }
    }
}

TEST_F(LongShippedTexts, ExistForAllKeysInCodeAndContent)
{
    // Finds keys by where they stand: in a call of Translate, TranslateWithParameter or SetText,
    // or behind one of three JSON fields. As the place already says that it is a key, short ones
    // such as "RUN" count here, and there is no list of exceptions.
    const std::regex keys(
        R"re((?:Translate(?:WithParameter)?\(|SetText\([\w>.()\[\]-]+, |(?:Key|m_chapterName|m_rarity)": )"([A-Z][A-Z0-9_]*[A-Z0-9])"[,)}\s])re");
    for (const char* folder : {"src", "assets"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(SourceRoot() / folder))
        {
            const std::string ending = file.path().extension().string();
            if (file.path().parent_path().filename() == "Localisation" ||
                (ending != ".cpp" && ending != ".h" && ending != ".json"))
                continue;
            const std::string text = engine::ReadWholeFile(file.path()).value();
            for (std::sregex_iterator match(text.begin(), text.end(), keys), end; match != end; ++match)
                EXPECT_TRUE(s_texts["english"].contains((*match)[1]))
                    << (*match)[1] << " in " << file.path().filename() << " has no text";
        }
}

/// By their names, or put together: "WEAPON_DESC_{0, 2:00}", "GACHA_" before a kind, "_TOUCH" behind another key.
TEST_F(LongShippedTexts, AreAllAskedFor)
{
    // Matches a plain quoted word, or a name in capitals with a numbered gap in it. The first kind
    // goes into names as it is, the second becomes a pattern.
    const std::regex quoted(R"re("(\w+|[A-Z]\w*\{\d[\w{}:, ]*)")re");
    const std::regex gap(R"(\{[^}]*\})");
    std::set<std::string> names = {"CHAPTERLOCKBOX"}; // content writes it as the crate's own name
    std::string patterns;
    for (const char* folder : {"src", "assets"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(SourceRoot() / folder))
        {
            const std::string ending = file.path().extension().string();
            if (ending != ".cpp" && ending != ".h" && ending != ".json")
                continue;
            const std::string text = engine::ReadWholeFile(file.path()).value();
            for (std::sregex_iterator match(text.begin(), text.end(), quoted), end; match != end; ++match)
                if (const std::string name = (*match)[1]; name.find('{') == std::string::npos)
                    names.insert(name);
                else
                    patterns += '|' + std::regex_replace(name, gap, "\\w+");
        }
    // Each pattern was added with a bar before it. The first bar has to go, or the empty choice in
    // front of it would let every key match. For example, "WEAPON_DESC_{0, 2:00}" has become
    // WEAPON_DESC_\w+ and matches WEAPON_DESC_07.
    const std::regex made("\\w*(" + patterns.substr(1) + ")");
    const auto isPutTogether = [&](const std::string& key) {
        // Tries each underscore as the seam. A quoted beginning that includes the underscore is
        // enough, as "GACHA_" is for GACHA_RARE; otherwise both halves must be quoted, as "RUN"
        // and "_TOUCH" for RUN_TOUCH.
        for (size_t cut = key.find('_'); cut != std::string::npos; cut = key.find('_', cut + 1))
            if (names.contains(key.substr(0, cut + 1)) ||
                (names.contains(key.substr(0, cut)) && names.contains(key.substr(cut))))
                return true;
        return std::regex_match(key, made);
    };
    for (const auto& [key, text] : s_texts["english"])
        EXPECT_TRUE(names.contains(key) || isPutTogether(key)) << key << " is asked for nowhere";
}

} // namespace
