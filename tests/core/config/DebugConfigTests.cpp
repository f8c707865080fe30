/*
 * Checks how saved preferences override the fields of a settings asset, and how those fields are
 * sorted into screens and groups for a debug menu. The fixture ships a project config that lists
 * one TestRun asset. DebugConfig::Load changes that loaded asset in place, so the tests read the
 * results through the pointer they hold. Preference keys consist of the full type name, a slash
 * and the path of the field.
 */
#include "core/config/DebugConfig.h"
#include "core/config/ProjectConfig.h"
#include "engine/Probe.h"
#include "engine/assets/Content.h"
#include "engine/assets/Preferences.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

namespace Brenzo::Core
{

namespace
{

enum class Difficulty
{
    Easy,
    Hard,
};
ENUM_NAMES(Difficulty, Easy, Hard)

struct Crowd
{
    ENGINE_RECORD(Crowd)
    int m_size = 20;
    float m_speed = 1.5f;
};

class TestRun : public engine::DataAsset
{
    ENGINE_TYPE(TestRun, engine::DataAsset)

public:
    bool m_rain = true;
    std::string m_road = "B17";
    Difficulty m_difficulty = Difficulty::Easy;
    Crowd m_crowd;
    std::vector<int> m_waves;
};

void Crowd::Describe(engine::TypeBuilder<Crowd>& type)
{
    // These names, not those of the members, form the keys: the size within a TestRun is saved
    // under "crowd.size".
    type.Field("size", &Crowd::m_size).Field("speed", &Crowd::m_speed);
}

void TestRun::Describe(engine::TypeBuilder<TestRun>& type)
{
    // The order counts: overrides are applied and settings are listed in this sequence.
    type.Field("rain", &TestRun::m_rain)
        .Field("road", &TestRun::m_road)
        .Field("difficulty", &TestRun::m_difficulty)
        .Field("crowd", &TestRun::m_crowd)
        .Field("waves", &TestRun::m_waves);
}

class DebugConfigTest : public testing::Test
{
protected:
    DebugConfigTest()
    {
        engine::Log::SetEcho(false);
        // Types come before the bundle, and the bundle before the asset that is loaded from it.
        engine::TypeRegistry::Add<ProjectConfig, TestRun>();
        const engine::test::Files files = {
            {"ProjectConfig.asset", R"({"type": "ProjectConfig", "Configs": ["resources:TestRun"]})"},
            {"TestRun.asset", R"({"type": "TestRun"})"}};
        engine::AssetBundle::LoadFromMemory(engine::test::Pack("resources", files));
        m_run = engine::Resources::Load<TestRun>("TestRun");
    }
    ~DebugConfigTest() override { std::filesystem::remove_all(m_folder); }

    static std::string Key(const std::string& field) { return TestRun::StaticType().FullName() + "/" + field; }

    // Declared before the engine because members are built in this order and the engine takes the
    // folder as its data folder. The process id keeps test processes running side by side out of
    // each other's preferences.
    const std::string m_folder = testing::TempDir() + "cold-mile-debug-" + std::to_string(getpid());
    engine::Engine m_engine{
        {.display = engine::EngineSettings::Display::None, .title = {}, .contentFolder = {}, .dataFolder = m_folder}};
    TestRun* m_run;
};

} // namespace

TEST_F(DebugConfigTest, OverridesWhatThePreferencesName)
{
    engine::Preferences::SetText(Key("crowd.size"), "42");
    engine::Preferences::SetText(Key("crowd.speed"), "0.25");
    engine::Preferences::SetText(Key("difficulty"), "Hard"); // choices cannot be overridden
    DebugConfig::Load();
    EXPECT_EQ(m_run->m_crowd.m_size, 42);
    EXPECT_EQ(m_run->m_crowd.m_speed, 0.25f);
    // A text without a preference keeps the value from the asset.
    EXPECT_EQ(m_run->m_road, "B17");
    EXPECT_EQ(m_run->m_difficulty, Difficulty::Easy);
    // A switch is different: with no preference for it, Load turns rain off although the asset has
    // it on.
    EXPECT_FALSE(m_run->m_rain);

    engine::Preferences::SetText(Key("rain"), "true");
    engine::Preferences::SetText(Key("road"), "A1");
    engine::Preferences::SetText(Key("crowd.size"), "many");
    // The text is not a number, so Load throws on reaching the crowd. Rain and road come earlier
    // and are already changed, while size keeps the 42 of the first Load: a failed Load is not
    // undone.
    EXPECT_THROW(DebugConfig::Load(), base::FormatError);
    EXPECT_TRUE(m_run->m_rain);
    EXPECT_EQ(m_run->m_road, "A1");
    EXPECT_EQ(m_run->m_crowd.m_size, 42);
}

TEST_F(DebugConfigTest, SortsSettingsIntoScreensAndGroups)
{
    DebugConfig::Group all;
    DebugConfig::FindSettings(*m_run, all);
    ASSERT_EQ(all.Settings.size(), 1u);
    DebugConfig::Group& run = all.GetCreateGroup<DebugConfig::Group>("TestRun");
    // The group was found by its name, not made a second time.
    EXPECT_EQ(all.Settings.size(), 1u);

    std::vector<std::string> names;
    for (const auto& setting : run.Settings)
        names.push_back(setting->Name);
    // The waves are missing, as a list gets no setting. That is why crowd is the last one below.
    EXPECT_THAT(names, testing::ElementsAre("rain", "road", "difficulty", "crowd"));
    const auto* crowd = dynamic_cast<const DebugConfig::Screen*>(run.Settings.back().get());
    ASSERT_NE(crowd, nullptr);
    // A nested record becomes a screen of its own, whose values carry the same keys that Load
    // reads.
    EXPECT_EQ(dynamic_cast<const DebugConfig::Value&>(*crowd->Settings.front()).Key(), Key("crowd.size"));
}

TEST_F(DebugConfigTest, GivesAnAssetTheScreenItAsksFor)
{
    // ConfigMetaData names the screen first and then the group it belongs to.
    class Weather : public engine::DataAsset, public ConfigMetaData
    {
    public:
        Weather() : ConfigMetaData("Weather", "World") {}
    } weather;

    struct Writer : IDebugConfigWriter
    {
        void Save(const DebugConfig::Screen& screen) override { saved += "screen " + screen.Name; }
        void Save(const DebugConfig::Group& group) override
        {
            saved += "group " + group.Name + ", ";
            // Saving a setting calls back the overload for its kind, so the writer goes down from
            // the group into the screen and the text shows the nesting.
            group.Settings.front()->Save(*this);
        }
        void Save(const DebugConfig::Value&) override {}
        std::string saved;
    } writer;
    DebugConfig::Group all;
    DebugConfig::FindSettings(weather, all);
    all.Settings.front()->Save(writer);
    EXPECT_EQ(writer.saved, "group World, screen Weather");
}

} // namespace Brenzo::Core
