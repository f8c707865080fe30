/*
 * Checks the settings store, the web addresses built from game and device facts, and the language
 * headers. Content is packed in memory as the resources bundle, and the phone and the clock are
 * set by hand, so the addresses come out the same on each run. The settings manager is shared, so
 * its test clears it before and after use.
 */
#include "core/config/ConfigManager.h"
#include "core/config/Links.h"
#include "core/config/ProjectConfig.h"
#include "core/config/SystemLanguageHeaderMappings.h"
#include "core/device/FakePhone.h"
#include "core/storage/SaveFolder.h"
#include "engine/assets/Content.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace Brenzo::Core
{

namespace
{

class Fonts : public engine::DataAsset
{
    ENGINE_TYPE_PLAIN(Fonts, engine::DataAsset)
};

class NewFonts : public Fonts
{
    ENGINE_TYPE_PLAIN(NewFonts, Fonts)
};

class ConfigTest : public engine::test::EngineTest
{
protected:
    static void Ship(const engine::test::Files& files)
    {
        // Content names its type as text, so the types are registered before it is loaded.
        engine::TypeRegistry::Add<ConfigManager, ProjectConfig>();
        engine::AssetBundle::LoadFromMemory(engine::test::Pack("resources", files));
    }

    const Storage::SaveFolder m_save;
    FakePhone m_phone;
};

} // namespace

TEST_F(ConfigTest, GivesSettingsByTypeAndReplacesThoseOfTheSame)
{
    ConfigManager& manager = ConfigManager::Instance(); // nothing is shipped here, which is no reason to fail
    manager.Clear();
    EXPECT_EQ(manager.GetConfig<Fonts>(), nullptr);

    Fonts plain, other;
    NewFonts derived, newer;
    manager.SetConfig(derived);
    manager.SetConfig(plain);
    // Settings of another exact type are not replaced, so derived and plain are both kept. Asking
    // for the base type gives the first that fits, here derived.
    EXPECT_EQ(manager.GetConfig<Fonts>(), &derived);
    manager.SetConfig(newer);
    // The new one takes the place of derived but goes to the end, so plain is now first.
    EXPECT_EQ(manager.GetConfig<Fonts>(), &plain);
    EXPECT_EQ(manager.GetConfig<NewFonts>(), &newer);
    manager.SetConfig(other);
    EXPECT_EQ(manager.AllConfigs, (ConfigList{&newer, &other}));
    // The manager holds pointers to the local objects above, so it must let go of them before they
    // are destroyed.
    manager.Clear();
}

TEST_F(ConfigTest, BuildsAddressesFromFactsOfGameAndDevice)
{
    Ship({{"ProjectConfig.asset", R"({"type": "ProjectConfig", "AppShortName": "Long Road&1"})"}});
    m_phone.m_facts.systemVersion = "6.1/ä b";
    m_phone.m_facts.locale = "AT";
    engine::Time::SetUtcNow(base::DateTime(2031, 2, 3, 4, 5, 6));

    EXPECT_TRUE(Links::MoreGames().ends_with("/services/xpromo/moregames/play?games=long road&1"));
    EXPECT_TRUE(Links::RateGame().ends_with("/services/links/play/long road&1"));

    const std::string support = Links::CustomerSupport(-1);
    // Values are escaped here: a slash becomes %2F, the umlaut its two UTF-8 bytes, a space a
    // plus. The name keeps its capitals, whereas the addresses above use small letters and no
    // escapes.
    EXPECT_THAT(
        support,
        testing::HasSubstr(
            "?os=android&osversion=6.1%2F%C3%A4+b&device=unknown&locale=AT&appname=Long+Road%261&bundleversion="));
    // The day may be off by one and the time is left open, so the test does not hang on the time
    // zone.
    EXPECT_THAT(support, testing::ContainsRegex("&datetime=0[234]-02-2031\\+[0-9][0-9]%3A[0-9][0-9]$"));
    // -1 leaves the id out, but 0 is an id like others and is added.
    EXPECT_EQ(Links::CustomerSupport(0), support + "&currentid=0");
    EXPECT_EQ(Links::GetExternalPageAddress(static_cast<Links::ExternalPageKey>(1)), "");
}

TEST(SystemLanguageTest, AsksForTheLanguageThenEnglish)
{
    using Mappings = SystemLanguageHeaderMappings;
    // The first entry spells out the tuple type, and the bare braces after it rely on that.
    // English is not listed twice, and languages without a mapping ask for English.
    for (const auto& [language, header, code] :
         {std::tuple(SystemLanguage::ChineseTraditional, "zh-TW,en;q=0.7,*;q=0.5", "zh-TW"),
          {SystemLanguage::English, "en,*;q=0.5", "en"},
          {SystemLanguage::Hindi, "en,*;q=0.5", "en"},
          {SystemLanguage::Chinese, "en,*;q=0.5", "en"}})
    {
        EXPECT_EQ(Mappings::GetHeaderStringFromSystemLanguage(language), header);
        EXPECT_EQ(Mappings::GetCodeFromSystemLanguage(language), code);
    }
}

} // namespace Brenzo::Core
