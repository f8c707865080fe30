/*
 * Runs engine frames and log lines into two on-screen overlays and compares the label text that
 * comes out. Both tests share one scene object with one label. The frame counter sits beside the
 * label, while the console is a template that gets its references first and is then instantiated.
 */
#include "core/developer/ConsoleViewer.h"
#include "core/developer/FPSCounter.h"
#include "engine/Probe.h"
#include "engine/controls/TextLabel.h"

#include <gmock/gmock.h>

namespace Brenzo::Core
{

class OverlayTest : public engine::test::EngineTest
{
protected:
    engine::SceneObject* m_object = engine::SceneObject::Create("Overlay");
    engine::TextLabel* m_label = m_object->AddComponent<engine::TextLabel>();
};

TEST_F(OverlayTest, FrameRateKeepsItsBeatOverALongFrame)
{
    const auto* counter = m_object->AddComponent<FPSCounter>();
    Step(31, 1.0f / 60);
    EXPECT_EQ(m_label->GetText(), "60.00 fps");

    // The windows end at whole halves of a second. This frame jumps over one of them.
    Step(1, 1.25f);
    // One frame of 1/60 s was left over from the first window, so this one holds 2 frames in
    // 1.2667 s, which is 1.58 per second.
    EXPECT_EQ(m_label->GetText(), "1.58 fps");
    Step(8, 0.025f);
    EXPECT_EQ(m_label->GetText(), "1.58 fps");
    Step(1, 0.05f);
    // About 1.967 s had passed before this frame, still short of 2.0. Now the window holds 9
    // frames in 0.25 s, which is 36 per second.
    EXPECT_EQ(m_label->GetText(), "36.00 fps");
    EXPECT_TRUE(counter->Enabled());
}

TEST_F(OverlayTest, ConsoleKeepsTheLatestLines)
{
    engine::SceneObject* screen = engine::SceneObject::CreateTemplate("Screen");
    auto* console = screen->AddComponent<ConsoleViewer>();
    // Writes through a pointer of the argument's own type with no check, so the value must have
    // exactly the field's type.
    const auto set = [&](const char* field, auto value) {
        *static_cast<decltype(value)*>(console->GetType().FindField(field)->In(console)) = value;
    };
    set("m_panel", engine::Ref<engine::SceneObject>(m_object));
    set("m_text", engine::Ref<engine::TextLabel>(m_label));
    set("m_maxLogs", 2);
    engine::SceneObject* shown = engine::Instantiate(*screen);
    console = shown->GetComponent<ConsoleViewer>();
    EXPECT_THAT(m_label->GetText(), testing::StartsWith("[Log] Console Viewer Initialized\n"));

    console->ToggleConsole();
    EXPECT_FALSE(m_object->ActiveSelf());
    engine::Log::Warning("first");
    engine::Log::Plain("second");
    console->ToggleConsole();
    EXPECT_TRUE(m_object->ActiveSelf());
    // With a limit of 2 the initial line has dropped out, and both lines logged while the panel
    // was hidden are there.
    EXPECT_THAT(m_label->GetText(), testing::StartsWith("[Warning] first\n"));
    EXPECT_THAT(m_label->GetText(), testing::HasSubstr("\n[Log] second\n"));

    engine::DestroyNow(shown);
    engine::Log::Plain("third");
    EXPECT_THAT(m_label->GetText(), testing::Not(testing::HasSubstr("third")));
    engine::DestroyNow(screen);
}

} // namespace Brenzo::Core
