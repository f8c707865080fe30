/*
 * Checks the measuring tools against an engine that is stepped by hand, so frame times are exact
 * numbers and not those of the machine. The fixture gathers warnings through a log listener and
 * gives the engine a data folder of its own, where the panel's reports are found again. Picture
 * quality and the log listeners are shared beyond one engine, so the fixture puts them back
 * afterwards.
 */
#include "devtools/metrics/MemoryLogger.h"
#include "devtools/metrics/PerformanceMetricsCollector.h"
#include "devtools/metrics/PerformanceMetricsPanel.h"
#include "devtools/metrics/PerformanceTestOptions.h"
#include "devtools/metrics/TextureStreamingDebug.h"
#include "engine/Probe.h"
#include "engine/controls/TextLabel.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Shader.h"
#include "engine/time/FramePart.h"
#include "engine/time/Time.h"
#include "support/Fields.h"
#include "text/SmartText.h"

#include <gmock/gmock.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <thread>

using engine::Ref;
using engine::SceneObject;
using engine::TextLabel;
using testing::HasSubstr;

namespace
{

engine::EngineSettings SettingsWith(const std::filesystem::path& dataFolder)
{
    engine::EngineSettings settings;
    settings.dataFolder = dataFolder;
    return settings;
}

/// An engine whose game stores its files in a folder of its own.
class MetricsTest : public testing::Test
{
protected:
    MetricsTest()
    {
        // The listener is added in the constructor's body, after the members are built, so
        // warnings from the engine's own start are not collected.
        engine::Log::SetEcho(false);
        m_listener = engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
            if (line.type == engine::LogType::Warning)
                m_warnings.push_back(line.text);
        });
    }
    ~MetricsTest() override
    {
        // The listener captures this and must go before m_warnings does. The body runs ahead of
        // the members' destructors, so the engine still exists here.
        engine::Log::RemoveListener(m_listener);
        engine::Picture::Quality() = {};
        std::filesystem::remove_all(m_folder);
    }
    void Step(int frames, float seconds)
    {
        for (int i = 0; i < frames; ++i)
            m_engine.Step(seconds);
    }
    TextLabel* MakeLabel() { return SceneObject::Create("Label")->AddComponent<TextLabel>(); }
    std::string ReadReport() const
    {
        std::ostringstream text;
        // Joins the text of all reports in the folder, in no fixed order, so a test that wants a
        // single report has to read it before a second recording ends. The iterator throws if the
        // folder does not exist.
        for (const auto& file : std::filesystem::directory_iterator(m_folder))
            if (file.path().filename().string().starts_with("Metrics-"))
                text << std::ifstream(file.path()).rdbuf();
        return text.str();
    }

    // Declared before m_engine, whose initializer uses it. The process id keeps test processes
    // that run side by side out of each other's files.
    const std::filesystem::path m_folder =
        std::filesystem::temp_directory_path() / ("metrics" + std::to_string(getpid()));
    std::vector<std::string> m_warnings;
    engine::Engine m_engine{SettingsWith(m_folder)};

private:
    int m_listener = 0;
};

} // namespace

TEST_F(MetricsTest, FramesCountWhileTimeMoves)
{
    // The second name belongs to no measured part and must come out as 0 instead of failing.
    const MetricSubsection metrics[] = {{"Script", {"BehaviourUpdate", "Nobody's"}}};
    auto& collector = PerformanceMetricsCollector::Instance();
    collector.Init(metrics);
    collector.StartRecording();
    // Without frames the average is not a number, while the minimum and the duration are plain
    // zeros.
    EXPECT_TRUE(std::isnan(collector.GetAvgFPS()));
    EXPECT_EQ(collector.GetMinFPS(), 0);
    EXPECT_EQ(collector.GetDuration(), 0);

    auto* worker = SceneObject::Create("Worker")->AddComponent<engine::test::Probe>();
    // Gives BehaviourUpdate a measurable cost of at least 2 ms in each frame.
    worker->m_onUpdate = [](auto&) { std::this_thread::sleep_for(std::chrono::milliseconds(2)); };
    Step(3, 0.1f);
    Step(1, 0.05f);
    // Frames at time scale 0 must leave no sample, and neither must those after StopRecording.
    engine::Time::SetScale(0.0f);
    Step(5, 0.2f);
    engine::Time::SetScale(1.0f);
    collector.StopRecording();
    Step(5, 0.2f);

    EXPECT_EQ(collector.FPSData().size(), 4u);
    EXPECT_EQ(collector.AllocatedRam().size(), 4u);
    // The mean of the rates of single frames: (10 + 10 + 10 + 20) / 4 = 12.5. Frames divided by
    // time would give 4 / 0.35, about 11.4.
    EXPECT_FLOAT_EQ(collector.GetAvgFPS(), 12.5f);
    EXPECT_FLOAT_EQ(collector.GetMinFPS(), 10.0f);
    EXPECT_FLOAT_EQ(collector.GetMaxFPS(), 20.0f);
    EXPECT_NEAR(collector.GetDuration(), 0.35f, 1e-5f);
    // The stale entry shows that GetResults empties the map first: only the two names from Init
    // remain.
    std::map<std::string, float, std::less<>> results{{"Old", 1.0f}};
    collector.GetResults(results);
    // A frame sees the part times of the frame before it, so the first has none. Three times 2 ms
    // over four frames is 1.5 ms, which leaves room above the limit of 1.
    EXPECT_GT(results["BehaviourUpdate"], 1.0f) << "three of four frames had one of 2 ms before them";
    EXPECT_EQ(results["Nobody's"], 0.0f);
    EXPECT_EQ(results.size(), 2u);
}

TEST_F(MetricsTest, EachRecordingBeginsAnewAndLeavesAReport)
{
    SceneObject* object = SceneObject::Create("Panel");
    // The panel writes its text when it becomes active, so it stays inactive until m_text is set.
    object->SetActive(false);
    auto* panel = object->AddComponent<PerformanceMetricsPanel>();
    auto* text = SceneObject::Create("Text")->AddComponent<SmartText>();
    SetField(*panel, "m_text", Ref<SmartText>(text));
    object->SetActive(true);
    EXPECT_THAT(text->GetText(), HasSubstr("BehaviourUpdate:  0\n"));
    EXPECT_THAT(text->GetText(), testing::Not(HasSubstr("Avg FPS")));

    panel->StartRecording();
    Step(2, 0.25f);
    panel->StartRecording(); // changes nothing
    panel->StopRecording();
    // Two frames of 0.25 s give 4 frames a second over 0.5 s; a restart by the second call would
    // have left no frames. The "<" of the following tag marks the end of the number.
    EXPECT_THAT(text->GetText(), HasSubstr("Avg FPS: 4\nDuration: 0.5<"));
    const std::string report = ReadReport();
    EXPECT_THAT(report, testing::StartsWith("Performance Metrics\nChapter: -1 Stage: -1\nDate: "));
    EXPECT_THAT(
        report,
        HasSubstr("\nDuration: 0.5 seconds\n\nAvg FPS: 4  Min FPS: 4  Max FPS:4\nFPS: 4,4\n\nMax Allocated RAM: "));
    EXPECT_THAT(report, HasSubstr("\n\nMax Mono RAM: "));
    EXPECT_THAT(report, HasSubstr("\n\nPhysicsPreUpdate.PhysicsUpdate"));

    panel->StartRecording();
    Step(1, 0.125f);
    panel->StopRecording();
    // Only the new frame counts: 1 / 0.125 = 8. With the old samples kept, the average would be (4
    // + 4 + 8) / 3 and the duration 0.625.
    EXPECT_THAT(text->GetText(), HasSubstr("Avg FPS: 8\nDuration: 0.125<"));
}

TEST_F(MetricsTest, TexturesThatComeAndGoAreNamedAfterTheFirstLook)
{
    const auto make = [](const char* name) {
        // At four bytes a pixel, 512 x 512 comes to exactly 1 MB, the size in the expected
        // messages.
        auto texture = std::make_unique<engine::Texture>(engine::Image(512, 512));
        texture->SetName(name);
        texture->Pixels(); // in use from here on
        return texture;
    };
    const auto wall = make("Wall");
    auto door = make("Door");
    SceneObject::Create("Logger")->AddComponent<MemoryLogger>();
    // The first look only takes stock, so the textures already there cause no warning.
    Step(3, 0.1f);
    EXPECT_THAT(m_warnings, testing::IsEmpty());

    // One texture goes and two come, a net change of one texture and 1 MB, which is what the DIFF
    // line reports. Wall stays and must not be named.
    door = nullptr;
    const auto roof = make("Roof"), floor = make("Floor");
    Step(3, 0.1f);
    // Stops the test on a mismatch, because the lines below index into the list. The three named
    // textures follow the DIFF line in any order.
    ASSERT_EQ(m_warnings.size(), 7u) << "once, not in every frame";
    EXPECT_THAT(m_warnings[3], testing::AllOf(HasSubstr("DIFF: Texture Usage Count : 1, 1.00MB ")));
    EXPECT_THAT(std::vector(m_warnings.begin() + 4, m_warnings.end()),
                testing::UnorderedElementsAre("Added Texture Roof, 1.00MB", "Added Texture Floor, 1.00MB",
                                              "Removed Texture Door, 1.00MB"));
}

TEST_F(MetricsTest, TogglesChangeWhatThePictureCosts)
{
    auto* options = SceneObject::Create("Options")->AddComponent<PerformanceTestOptions>();
    const Ref<TextLabel> texture = MakeLabel(), light = MakeLabel();
    SetField(*options, "m_textureQuality", texture);
    SetField(*options, "m_lighting", light);
    engine::PictureQuality& quality = engine::Picture::Quality();

    // The limit is set by hand before each toggle, so each expectation has its own start: 2 leads
    // to 1/1, and 3 to 1/2.
    quality.textureLimit = 2;
    options->ToggleTextureQuality();
    EXPECT_EQ(texture->GetText(), "texture: 1/1");
    quality.textureLimit = 3;
    options->ToggleTextureQuality();
    EXPECT_EQ(texture->GetText(), "texture: 1/2");

    // 3 is neither of the two settings that the toggle reaches: it goes to 2 first, and from there
    // to 4.
    quality.lamps = 3;
    options->ToggleLighting();
    EXPECT_EQ(light->GetText(), "light: 2");
    options->ToggleLighting();
    EXPECT_EQ(quality.lamps, 4);
}

TEST_F(MetricsTest, TheViewOfTexturesReplacesShadersWhileItIsOn)
{
    const engine::Shader shader;
    SceneObject* object = SceneObject::Create("Camera");
    auto* camera = object->AddComponent<engine::Camera>();
    auto* debug = object->AddComponent<TextureStreamingDebug>();
    const Ref<TextLabel> budget = MakeLabel(), supported = MakeLabel();
    SetField(*debug, "m_ReplacementShader", Ref<const engine::Shader>(&shader));
    SetField(*debug, "m_budgetText", budget);
    SetField(*debug, "m_supportedText", supported);

    debug->SetMemoryBudget(300);
    debug->ToggleDebug();
    // The camera and the labels are checked after a frame has run with the view switched on.
    Step(1, 0.1f);
    EXPECT_EQ(camera->View().replacement, &shader);
    EXPECT_EQ(budget->GetText(), "300");
    EXPECT_EQ(supported->GetText(), "streaming supported: False");
    // Switching off must clear the camera's replacement, not just stop renewing it.
    debug->ToggleDebug();
    Step(1, 0.1f);
    EXPECT_EQ(camera->View().replacement, nullptr);
}
