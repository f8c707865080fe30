/*
 * Checks the runner for scripted tests of the screens: how steps wait and time out, how a play
 * list is worked through, and a whole walk through the menus. Play starts one step as a routine
 * and counts frames until it ends, so a wait can be measured in frames or, through the length of a
 * frame, in seconds. MakeManager builds a runner with its play list for the tests that need one.
 * Failed steps are read from m_errors, and the progress of runs from the log.
 */
#include "devtools/automation/AutomationManager.h"
#include "engine/Probe.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextLabel.h"
#include "engine/input/InputNames.h"
#include "engine/time/Time.h"
#include "screens/menu/SettingsOverlay.h"
#include "support/Fields.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

using engine::Ref;
using engine::SceneObject;
using testing::HasSubstr;

namespace ZQ2::Automation
{

namespace
{

/// One step, given by the test.
class SingleStep : public UITest
{
    ENGINE_TYPE_PLAIN(SingleStep, UITest)

public:
    engine::Routine StartRun() override { return m_step(*this); }
    using UITest::AssertLabel;
    using UITest::Press;
    using UITest::WaitFor;

    // Has to be set before StartRun, since calling an empty function throws. As a member it keeps
    // the captures of the lambda alive for as long as the component exists.
    std::function<engine::Routine(SingleStep&)> m_step;
};

/// Into the settings and out again, as a player would do it.
class MenuTest : public UITest
{
    ENGINE_TYPE_PLAIN(MenuTest, UITest)

public:
    // Static because the runner plays a copy of this component that the test holds no pointer to.
    // It turns true after the last step, so a step that fails on the way leaves it false.
    static inline bool s_finished = false;

    engine::Routine StartRun() override
    {
        co_await LoadScene("Start");
        co_await WaitFor(std::make_shared<BoolCondition>("hub", [] { return SteppedGame::TopScreen() == "Hub"; }));
        co_await Press("Frame/Menu");
        co_await AssertLabel("Settings/Label", "SETTINGS");
        co_await Press("Tabs/Controls");
        // The page General has to go before the script moves on, which shows that the press on the
        // other tab took effect.
        co_await WaitFor(std::make_shared<ObjectDisappeared>("HamburgerMenu/Content/General"));
        co_await Press("HamburgerMenu/Content/Back");
        co_await WaitFor(std::make_shared<ObjectDisappeared>(SettingsOverlay::StaticType()));
        s_finished = true;
    }
};

/// A runner with these tests, as a scene would bring it.
AutomationManager* MakeManager(const std::vector<const engine::Type*>& tests, bool enabled)
{
    // The fields are set on a template, so that the copy has them from the moment it comes into
    // the scene.
    SceneObject* plan = SceneObject::CreateTemplate("Automation");
    auto* manager = plan->AddComponent<AutomationManager>();
    std::vector<Ref<UITest>> playList;
    for (const engine::Type* type : tests)
        playList.push_back(static_cast<UITest*>(SceneObject::Create("Test", plan)->AddComponent(*type)));
    SetField(*manager, "m_automationEnabled", enabled);
    SetField(*manager, "m_playList", playList);
    auto* made = engine::Instantiate(*plan)->GetComponent<AutomationManager>();
    engine::DestroyNow(plan);
    return made;
}

} // namespace

class AutomationTest : public engine::test::EngineTest
{
protected:
    /// Runs the step until it ends, and tells how many frames that took.
    int Play(std::function<engine::Routine(SingleStep&)> step, float seconds = 0.02f)
    {
        auto* test = SceneObject::Create("Test")->AddComponent<SingleStep>();
        test->m_step = std::move(step);
        const engine::RoutineHandle run = test->StartRoutine(test->StartRun());
        int frames = 0;
        // A result of 1000 means that the step did not end. One that is finished as soon as it
        // starts gives 0.
        for (; run.Running() && frames < 1000; ++frames)
            Step(1, seconds);
        return frames;
    }
};

TEST_F(AutomationTest, ConditionsAreAskedAtOnceAndThenEveryTenthFrame)
{
    // The condition counts how often it is asked. For frame 11 it is asked at frames 0, 10 and 20,
    // so the wait lasts 20 frames and takes three questions: 20 / 10 + 1.
    const auto framesUntil = [this](int frame) {
        int asked = 0;
        const int first = engine::Time::Frame();
        const int frames = Play([&](SingleStep& test) {
            return test.WaitFor(std::make_shared<UITest::BoolCondition>("later", [&asked, first, frame] {
                ++asked;
                return engine::Time::Frame() - first >= frame;
            }));
        });
        EXPECT_EQ(asked, frames / UITest::WaitIntervalFrames + 1);
        return frames;
    };
    EXPECT_EQ(framesUntil(0), 0);
    EXPECT_EQ(framesUntil(3), 10);
    EXPECT_EQ(framesUntil(11), 20);
}

TEST_F(AutomationTest, WhatNeverComesEndsTheTestAndSaysWhatWasMissing)
{
    // One object for each way to fail: without a label or button, with the wrong text, and
    // inactive. "Nowhere" is not created at all.
    SceneObject::Create("Plain");
    SceneObject::Create("Label")->AddComponent<engine::TextLabel>()->SetText("OFF");
    SceneObject::Create("Hidden")->SetActive(false);
    struct Case
    {
        std::function<engine::Routine(SingleStep&)> step;
        std::string error;
    };
    const Case cases[] = {
        {[](SingleStep& t) { return t.AssertLabel("Nowhere", "ON"); }, "Label object Nowhere does not exist"},
        {[](SingleStep& t) { return t.AssertLabel("Hidden", "ON"); }, "Label object Hidden is inactive"},
        {[](SingleStep& t) { return t.AssertLabel("Plain", "ON"); }, "Label object Plain has no Text attached"},
        {[](SingleStep& t) { return t.AssertLabel("Label", "ON"); }, "Label Label\n text expected: ON,\n actual: OFF"},
        {[](SingleStep& t) { return t.Press("Nowhere"); }, "ObjectAppeared(Nowhere)"},
        {[](SingleStep& t) { return t.Press("Plain"); }, "Plain does not have a Button component attached"},
    };
    for (const Case& c : cases)
    {
        // The case before has left its error here, and the check below wants exactly one.
        m_errors.clear();
        // At a quarter of a second for each frame, frame 960 is exactly 240 seconds and not yet
        // past the limit. The condition is looked at every ten frames, so the wait ends at 970. A
        // wrong label or a missing button is waited for in the same way and does not fail at once.
        EXPECT_EQ(Play(c.step, 0.25f), 970) << "the first look after 240 seconds";
        ASSERT_EQ(m_errors.size(), 1u);
        EXPECT_THAT(m_errors[0], HasSubstr("Operation timed out: "));
        EXPECT_THAT(m_errors[0], HasSubstr(c.error));
        EXPECT_THAT(m_errors[0], HasSubstr(", line ")) << "where it was asked for";
    }
}

TEST_F(AutomationTest, OnlyAnEnabledRunnerKeepsAndPlaysItsTests)
{
    std::vector<std::string> log;
    const int listener = engine::Log::AddListener(engine::Log::Thread::Any, [&](const engine::LogLine& line) {
        if (line.text.starts_with("[Automation]"))
            log.push_back(line.text);
    });
    // The same test twice, so that the log shows whether the second run waits for the end of the
    // first.
    const std::vector<const engine::Type*> tests(2, &SecondStageRunTest::StaticType());
    MakeManager(tests, false);
    Step(5);
    EXPECT_THAT(log, testing::IsEmpty());

    MakeManager(tests, true);
    Step(5);
    const std::string began = "[Automation] Started run SecondStageRunTest";
    const std::string ended = "[Automation] ended run SecondStageRunTest";
    EXPECT_THAT(log, testing::ElementsAre(began, ended, began, ended));
    // The listener writes into a local variable and has to be removed before that goes out of
    // scope.
    engine::Log::RemoveListener(listener);
}

TEST_F(StartedGameTest, AScriptWorksTheMenus)
{
    // Registered before MakeManager, which adds the test to its object by type.
    engine::TypeRegistry::Add<MenuTest>();
    engine::Resources::Load<engine::InputNames>("Controls")->Use();
    MakeManager({&MenuTest::StaticType()}, true);
    EXPECT_TRUE(StepUntil([] { return MenuTest::s_finished; }));
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

} // namespace ZQ2::Automation
