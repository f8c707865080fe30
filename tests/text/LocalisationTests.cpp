/*
 * Checks how a key becomes a text, how the language is picked, switched and saved, who hears of a
 * switch, and how changes laid over the tables last through it. The fixture builds a bundle of
 * small string tables in memory, so the expected texts can be read off right here. Within a test
 * the steps build on each other, so their order counts. The fixture's destructor puts back the
 * device facts and the global bidi mode, which outlive a test.
 */
#include "core/device/Parameters.h"
#include "core/storage/SaveFolder.h"
#include "engine/Probe.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "game/GameContext.h"
#include "text/ILanguageChangedHandler.h"
#include "text/Localisation.h"
#include "text/LocalisedAssetManager.h"
#include "text/RegisterTypes.h"

#include <gtest/gtest.h>

#include <functional>

using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

/// Five languages with a few texts each.
class LocalisationTest : public engine::test::EngineTest
{
protected:
    LocalisationTest()
    {
        RegisterTextTypes();
        engine::BundleWriter resources(std::string(engine::AssetBundle::BuiltIn), {});
        const auto add = [&](const std::string& language, const std::string& strings) {
            const std::string name = "Localisation/strings_" + language + ".asset";
            resources.Add(name,
                          engine::ParseJson(R"({"type": "StringTableData", "Strings": [)" + strings + "]}", name));
        };
        // LEVEL is there twice, and the first entry counts. In a raw string the JSON reader sees
        // an escaped backslash, so the table holds a backslash and an n, and the line break is
        // made later. The apostrophe before =1+2 is dropped, while 'tis keeps its own.
        add("english", R"({"Key": "FORMULA", "Value": "'=1+2"}, {"Key": "LEVEL", "Value": "Level {0}"},
                          {"Key": "LEVEL", "Value": "Later"}, {"Key": "LINES", "Value": "One\\nTwo"},
                          {"Key": "QUOTED", "Value": "'tis"}, {"Key": "RUN", "Value": "Run"})");
        add("arabic", R"({"Key": "RUN", "Value": "اركض"})");
        add("malay", R"({"Key": "RUN", "Value": "Lari"})");
        add("spanish_mexico", R"({"Key": "RUN", "Value": "Corre"})");
        add("polish", R"({"Key": "RUN", "Value": "Biegnij"})");
        m_resources = engine::AssetBundle::LoadFromMemory(resources.Finish());
    }
    ~LocalisationTest() override
    {
        // The device goes back before the parameters are forgotten, so that nothing read anew can
        // come from a test's device.
        engine::Device::Set(m_machine);
        Brenzo::Core::Parameters::Forget();
        m_resources->Unload(true);
        s_globalBidiMode = BidiMode::Off;
    }

    static Localisation& Texts() { return *Localisation::Instance(); }

    // Takes the machine's facts and changes only the languages. Parameters are forgotten, or a
    // value read for an earlier device could stay in use.
    void SetDeviceLanguage(const std::string& language)
    {
        engine::Device::Facts device = m_machine;
        device.languages = {language};
        engine::Device::Set(device);
        Brenzo::Core::Parameters::Forget();
    }

    Brenzo::Core::Storage::SaveFolder m_save;

private:
    const engine::Device::Facts m_machine = engine::Device::Get();
    engine::AssetBundle* m_resources = nullptr;
};

// Takes itself off the handlers when it is destroyed, so resetting an optional that holds one is
// enough to unregister it.
class Reader : public ILanguageChangedHandler
{
public:
    explicit Reader(std::function<void()> onChange) : m_onChange(std::move(onChange)) {}
    ~Reader() override { Localisation::RemoveLanguageChangeHandler(*this); }
    void OnLanguageChanged() override { m_onChange(); }

private:
    std::function<void()> m_onChange;
};

TEST_F(LocalisationTest, FindsTextsByTheirKeys)
{
    // Translate trims the key and ignores its case, so " run " finds RUN. A key that is not found
    // comes back as it was written, blanks included, behind a #; an empty key leaves the # alone.
    const std::pair<const char*, const char*> texts[] = {
        {"RUN", "Run"},     {" run ", "Run"}, {"LINES", "One\nTwo"},       {"FORMULA", "=1+2"},
        {"QUOTED", "'tis"}, {"", "#"},        {" Lost Key", "# Lost Key"}, {"LEVEL", "Level {0}"},
    };
    for (const auto& [key, text] : texts)
        EXPECT_EQ(Localisation::Translate(key), text);
    EXPECT_TRUE(Texts().KeyExists("RUN"));
    // Unlike Translate, KeyExists takes the key exactly as it is written.
    EXPECT_FALSE(Texts().KeyExists("run"));
}

TEST_F(LocalisationTest, FillsInParameters)
{
    EXPECT_EQ(Localisation::TranslateWithParameter("LEVEL", 7), "Level 7");
    EXPECT_EQ(Localisation::TranslateWithParameter("LEVEL"), "Level {0}");
    EXPECT_EQ(Localisation::TranslateWithParameter("MISSING", 7), "#MISSING");
}

TEST_F(LocalisationTest, StartsWithTheSavedLanguageElseTheDevices)
{
    // Arabic and Polish devices start in English although both languages have a table here, and
    // spanish is named although it has none: the tables have no say in the default. Regions matter
    // for some languages only, and case does not matter.
    const std::pair<const char*, const char*> devices[] = {
        {"es-US", "spanish_mexico"},     {"es-ES", "spanish"},   {"in", "indonesian"}, {"zh-HK", "chinese_traditional"},
        {"zh-CN", "chinese_simplified"}, {"ar", "english"},      {"pl-PL", "english"}, {"ms-MY", "malay"},
        {"pt-PT", "portuguese_brazil"},  {"nb-NO", "norwegian"}, {"DE-at", "german"},  {"", "english"},
    };
    for (const auto& [device, language] : devices)
    {
        SetDeviceLanguage(device);
        EXPECT_EQ(Texts().GetDefaultLanguage(), language) << device;
    }
    // Saved numbers outside the list are passed over. The loop above left a device with an empty
    // language, so english is what remains.
    for (const int outside : {-1, 24})
    {
        KeyValueStorage::SetValue("PlayerLanguage", outside);
        EXPECT_EQ(Texts().GetDefaultLanguage(), "english");
    }
    KeyValueStorage::SetValue("PlayerLanguage", 19);
    Texts().Initialise();
    EXPECT_EQ(Texts().CurrentLanguage(), "arabic");
    EXPECT_EQ(s_globalBidiMode, BidiMode::RightToLeft);
    EXPECT_EQ(Localisation::GetCurrentHeader(), "ar,en;q=0.7,*;q=0.5");
}

TEST_F(LocalisationTest, SwitchesAndSavesOnlyWhenAsked)
{
    EXPECT_TRUE(Texts().SwitchLanguage(19));
    EXPECT_FALSE(KeyValueStorage::Contains("PlayerLanguage"));
    EXPECT_TRUE(Texts().SwitchLanguage("polish", true));
    EXPECT_EQ(int(KeyValueStorage::GetValue("PlayerLanguage", 0)), 23);
    EXPECT_EQ(s_globalBidiMode, BidiMode::Off);
    EXPECT_FALSE(Texts().SwitchLanguage("french", true)); // there is no table
    EXPECT_FALSE(Texts().SwitchLanguage(24));
    EXPECT_FALSE(Texts().SwitchLanguage(-1));
    // The refused switches above leave the last good language in place.
    EXPECT_EQ(Localisation::Translate("RUN"), "Biegnij");

    // Stepping wraps round at both ends: after polish, number 23, comes english, and before
    // english comes polish again.
    Texts().LoadNextLanguage();
    EXPECT_EQ(Texts().CurrentLanguage(), "english");
    Texts().LoadPreviousLanguage();
    EXPECT_EQ(Texts().CurrentLanguage(), "polish");
    Texts().LoadPreviousLanguage();
    Texts().LoadPreviousLanguage();
    EXPECT_EQ(Texts().CurrentLanguage(), "malay");
    EXPECT_EQ(Localisation::GetCurrentCulture().Name(), "id-ID");
}

TEST_F(LocalisationTest, TellsHandlersThatAreStillThere)
{
    std::string calls;
    // Optional, so that a handler can destroy one and create the other while the round of calls is
    // still going on.
    std::optional<Reader> second, late;
    Reader first([&] {
        calls += "1";
        second.reset();
        if (!late)
            Localisation::AddLanguageChangeHandler(late.emplace([&] { calls += "L"; }));
    });
    Reader third([&] { calls += "3"; });
    Localisation::AddLanguageChangeHandler(first);
    Localisation::AddLanguageChangeHandler(second.emplace([&] { calls += "2"; }));
    Localisation::AddLanguageChangeHandler(third);
    Localisation::AddLanguageChangeHandler(first);

    Texts(); // its first load counts
    // The first handler removes the second before its turn and adds the late one during the round,
    // so neither is called in it. Though added twice, the first is called once, which leaves 1 and
    // 3. The next round adds 13 and then L.
    EXPECT_EQ(calls, "13");
    Texts().SwitchLanguage("polish", false);
    EXPECT_EQ(calls, "1313L");
}

TEST_F(LocalisationTest, KeepsRemoteChangesThroughSwitches)
{
    engine::SceneObject* object = engine::SceneObject::Create("GameContext");
    object->SetTag("GameContext");
    auto* manager = object->AddComponent<LocalisedAssetManager>();
    object->AddComponent<GameContext>()->LocalisedAssetManager = manager;
    // Removals come before additions: QUOTED is in both lists and ends as "Back". Of two new
    // entries with one key the later counts, the reverse of a table. UNKNOWN is only to be
    // changed, and as the table lacks it, nothing is added.
    StringTableDiff diff;
    diff.Language = " English ";
    diff.NewEntries = {{"NEW", "Old"}, {"NEW", "New\\nline"}, {"QUOTED", "Back"}};
    diff.RemEntries = {{"LINES", ""}, {"QUOTED", ""}};
    diff.DifEntries = {{"RUN", "Run!"}, {"UNKNOWN", "Nothing"}};
    manager->AddStringTableDiff(diff);
    Texts().ReloadAfterPayload();

    // The first pass reads the texts after the reload, the second after a visit to polish, which
    // must not get NEW itself.
    for (const bool switched : {false, true})
    {
        if (switched)
        {
            Texts().SwitchLanguage("polish", false);
            EXPECT_EQ(Localisation::Translate("NEW"), "#NEW");
            Texts().SwitchLanguage("english", false);
        }
        EXPECT_EQ(Localisation::Translate("RUN"), "Run!");
        EXPECT_EQ(Localisation::Translate("NEW"), "New\nline");
        EXPECT_EQ(Localisation::Translate("LINES"), "#LINES");
        EXPECT_EQ(Localisation::Translate("QUOTED"), "Back");
        EXPECT_EQ(Localisation::Translate("UNKNOWN"), "#UNKNOWN");
    }
    diff.Language = "Spanish";
    manager->AddStringTableDiff(diff);
    Texts().SwitchLanguage("spanish_mexico", false);
    EXPECT_EQ(Localisation::Translate("NEW"), "New\nline") << "it has the same texts";
    // A blank, a hyphen or " - " between words becomes one underscore, and blanks at the end
    // vanish.
    for (const auto& [written, name] : {std::pair("Portuguese - Brazil", "portuguese_brazil"),
                                        {"Chinese Simplified", "chinese_simplified"},
                                        {"Spanish-Mexico ", "spanish_mexico"}})
        EXPECT_EQ(LocalisedAssetManager::FormatLanguageAssetName(written), name);
}

TEST(Cultures, WritePricesAndDatesTheirWay)
{
    const base::Decimal price = base::Decimal::Parse("1234.5");
    EXPECT_EQ(Culture("en").FormatPrice(price), "$1,234.50");
    EXPECT_EQ(Culture("de").FormatPrice(price), "1.234,50\u00a0€");
    EXPECT_EQ(Culture("zh-TW").Name(), "zh-TW");
    const base::DateTime date(2023, 10, 31, 18, 5, 0);
    // hh counts to twelve, so 18:05 becomes 06:05, and tt adds the PM.
    EXPECT_EQ(Culture("en").FormatDate(date, "dd-MMM-yy hh:mm tt"), "31-Oct-23 06:05 PM");
    EXPECT_EQ(Culture("de").FormatDate(date, "dd MMMM yyyy"), "31 Oktober 2023");
}

} // namespace
