/*
 * Writes through the logging layers and compares the lines that reach the engine's log. The
 * fixture's listener turns an engine line into a letter for its type and the text, and TakeLines
 * hands over the lines so far and empties the list, so the next check sees only new ones. Log
 * takes the number of a category, which Register and CreateCategory give out. Log2 takes a name
 * and looks it up in a map that the installer fills from an asset bundle.
 */
#include "base/Errors.h"
#include "core/RegisterTypes.h"
#include "core/log/AutoKrellLogInitializer.h"
#include "core/log/KrellLog.h"
#include "core/log/KrellLogger.h"
#include "core/log/Log2.h"
#include "core/log/LogID.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Json.h"
#include "engine/data/ObjectJson.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Brenzo::Core::Logging;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

class LogTest : public testing::Test
{
protected:
    LogTest()
    {
        engine::Log::SetEcho(false);
        engine::Time::SetUtcNow(base::DateTime(2031, 4, 9, 9, 41, 7, 250));
        m_listener = engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
            static constexpr std::string_view Marks = "pwex";
            // The parentheses make a string of the blank and the text first; a char plus a literal
            // would be pointer arithmetic.
            m_lines.push_back(Marks[static_cast<size_t>(line.type)] + (" " + line.text));
        });
    }
    ~LogTest() override
    {
        // The listener captures this, so it has to go before the fixture does. The name map is
        // shared and would reach the next test.
        engine::Log::RemoveListener(m_listener);
        Log2::SetConfigMap({});
    }

    // The two flags are both bool and stand in another order than in the constructor, so a swap
    // would compile unnoticed.
    static std::shared_ptr<KrellLogConfig> Config(std::string name, LogLevel levels, bool placeHolder = false,
                                                  bool timestamp = false)
    {
        return std::make_shared<KrellLogConfig>(std::move(name), timestamp, levels, engine::Colour(1, 0.5f, 0),
                                                placeHolder);
    }
    static int32_t Register(std::shared_ptr<KrellLogConfig> config)
    {
        return Log::CreateOrGetCategoryWithLogger<KrellLogger>(std::move(config));
    }
    std::vector<std::string> TakeLines() { return std::exchange(m_lines, {}); }

    engine::Engine m_engine{engine::EngineSettings{}};
    std::vector<std::string> m_lines;

private:
    int m_listener = 0;
};

} // namespace

TEST_F(LogTest, EachLevelGoesWhereItBelongs)
{
    const int32_t category = Register(Config("Levels", LogLevel::NoVerbose));
    Log::Verbose(category, "unheard");
    // Without arguments the text is not treated as a format, so the open brace is written as it
    // is. With an argument the same text throws, as below.
    Log::Info(category, "{0");
    Log::Warning(category, "{0:X2} and {1}", 10, "more");
    Log::Error(category, "bad");
    Log::Exception(category, "worse");
    EXPECT_THAT(TakeLines(),
                ElementsAre("p [Levels] {0", "w [Levels] 0A and more", "e [Levels] bad", "e [Levels] worse"));
    EXPECT_THROW(Log::Error(category, "{0", 1), base::FormatError);

    // Lines for numbers that no category has are dropped without an exception.
    for (const int32_t unknown : {0, -1, 1'000'000})
    {
        Log::Error(unknown, "lost");
        EXPECT_FALSE(Log::CanLog(LogLevel::All, unknown));
    }
    EXPECT_THAT(TakeLines(), IsEmpty());
}

TEST_F(LogTest, LinesTellTheLocalTime)
{
    const int32_t category = Register(Config("Online", LogLevel::All, false, true));
    Log::Info(category, "Connected");
    // The clock is set in UTC but the line carries local time, so the expectation is taken from
    // Now and holds in other time zones.
    EXPECT_THAT(TakeLines(), ElementsAre("p [Online]<" + engine::Time::Now().ToString("HH:mm:ss.fff") + "> Connected"));
}

TEST_F(LogTest, ColourTagsEncloseALine)
{
    KrellLogger::ShowColours(true);
    Log::Info(Register(Config("Tagged", LogLevel::All)), "x");
    Log::Info(KrellLog::CreateCategory("Named", ColourEnum::Yellow), "x");
    // The setting is shared, so it is switched off before the next test.
    KrellLogger::ShowColours(false);
    // The green part of the first colour is 0.5 * 255 = 127.5, cut to 7F.
    EXPECT_THAT(TakeLines(), ElementsAre("p <color=#FF7F00FF>[Tagged] x</color>",
                                         testing::StartsWith("p <color=#FFEA04FF>[Named]<")));
}

TEST_F(LogTest, InstalledConfigurationsReplacePlaceholdersOnly)
{
    const int32_t category = KrellLog::CreateCategory("Replaced");
    // The placeholder's number stays, but its levels and logger are replaced, which is why the
    // Info line is unheard and the error comes once. A later CreateCategory asking for All changes
    // nothing.
    EXPECT_EQ(Register(Config("Replaced", LogLevel::Error)), category);
    EXPECT_EQ(KrellLog::CreateCategory("Replaced", LogLevel::All), category);
    EXPECT_NE(KrellLog::CreateCategory("replaced"), category);
    Log::Info(category, "unheard");
    Log::Error(category, "once");
    EXPECT_THAT(TakeLines(), ElementsAre("e [Replaced] once"));

    EXPECT_EQ(Register(Config("Replaced", LogLevel::All)), category); // a second logger beside the installed one
    Log::Error(category, "twice");
    EXPECT_EQ(TakeLines().size(), 2u);
}

TEST_F(LogTest, AMutedConfigurationWritesNothing)
{
    const auto muted = engine::FromJson<KrellLogConfig>(R"({"m_categoryName": "Muted", "m_muteLogs": true})");
    EXPECT_EQ(muted.EnabledLogLevels(), LogLevel::None);
    const std::unique_ptr<ILogConfig> clone = muted.Clone();
    EXPECT_EQ(clone->EnabledLogLevels(), LogLevel::None);
    // The clone takes over the effect, levels of None, but not the flag itself.
    EXPECT_FALSE(dynamic_cast<KrellLogConfig&>(*clone).MuteLogs());
}

namespace
{

/// The installer of a scene, with the log configuration that content gives it.
class InstallerTest : public LogTest
{
protected:
    void Install(std::string_view configs)
    {
        // Comes first so that the type names in the JSON can be resolved when the assets are
        // loaded.
        Brenzo::Core::RegisterTypes();
        engine::BundleWriter writer("logs", {});
        writer.Add("Log.asset", engine::ParseJson(configs, "Log.asset"));
        writer.Add("Start.template", engine::ParseJson(R"({"components": [{"type": "AutoKrellLogInitializer",
                                                           "m_releaseConfig": "Log"}]})",
                                                       "Start.template"));
        m_bundle = engine::AssetBundle::LoadFromMemory(writer.Finish());
        engine::Instantiate(*m_bundle->Load<engine::SceneObject>("Start"));
    }

    // Kept so that a test can instantiate Start a second time.
    engine::AssetBundle* m_bundle = nullptr;
};

} // namespace

TEST_F(InstallerTest, NamesAreKnownFromThenOn)
{
    Log2::Log(LogLevel::Error, "Installed", "too early");
    EXPECT_THAT(TakeLines(), IsEmpty());

    const int32_t earlier = KrellLog::CreateCategory("Installed");
    Install(R"({"type": "LogConfigCollectionSO", "m_allConfigs": [
                   {"m_categoryName": "Installed", "m_includeTimestamp": false, "m_enabledLogLevels": "Warning"},
                   {"m_categoryName": "Core", "m_includeTimestamp": false, "m_enabledLogLevels": "All"}]})");
    // The category made before the installation keeps its number.
    EXPECT_EQ(Log2::LogConfigMapping().at("Installed"), earlier);
    EXPECT_TRUE(AutoKrellLogInitializer::Instance());

    // The combined level counts as Info, and only Warning is enabled here.
    Log2::Log(LogLevel::Info | LogLevel::Warning, "Installed", "sent as information");
    Log2::Log(LogLevel::Error, "Installed", "unheard");
    Log2::Log(LogLevel::Warning, "Installed", "{0}!", "heard");
    // A line for Notifications comes out under Core, while LogMisc below writes nothing.
    Log2::Log(LogLevel::Verbose, Log2::Notifications, "{");
    Log2::Log(LogLevel::None, Log2::Core, "unheard");
    Log2::LogMisc(LogLevel::Error, "not configured");
    EXPECT_EQ(Brenzo::Core::LogID::CORE(), Log2::LogConfigMapping().at("Core"));
    EXPECT_THAT(TakeLines(), ElementsAre("w [Installed] heard!", "p [Core] {"));
}

TEST_F(InstallerTest, TheNextGameOfTheProcessWritesNoLineTwice)
{
    Install(R"({"type": "LogConfigCollectionSO", "m_allConfigs": [
                   {"m_categoryName": "Again", "m_includeTimestamp": false}]})");
    engine::Destroy(AutoKrellLogInitializer::Instance()->GetObject());
    // Lets the destruction take effect before the next installer starts. A logger left over from
    // the first one would double the line.
    m_engine.Step(0.02f);
    engine::Instantiate(*m_bundle->Load<engine::SceneObject>("Start"));
    Log2::Log(LogLevel::Error, "Again", "heard");
    EXPECT_THAT(TakeLines(), ElementsAre("e [Again] heard"));
}

TEST_F(InstallerTest, ANameGivenTwiceInstallsNothing)
{
    Install(R"({"type": "LogConfigCollectionSO", "m_allConfigs": [{"m_categoryName": "Twin"},
                                                                  {"m_categoryName": "Twin"}]})");
    // One doubled name rejects the whole collection, and a single line reports it.
    EXPECT_TRUE(Log2::LogConfigMapping().empty());
    ASSERT_EQ(m_lines.size(), 1u);
    EXPECT_THAT(m_lines[0], testing::HasSubstr("'Twin' is configured twice"));
}
