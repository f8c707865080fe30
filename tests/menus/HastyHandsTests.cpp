#include "engine/controls/Aim.h"
#include "engine/input/InputEvents.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

using engine::InputQueue;

namespace
{

/// What the monkey once found.
class HastyHands : public StartedGameTest
{
protected:
    HastyHands()
    {
        StartMenus();
        Click("Hub/Play");
        Click("Chapter01/Stage1");
        WaitForScreen("StageDetails");
        Step(30);
    }
    ~HastyHands() override
    {
        EXPECT_THAT(m_errors, testing::IsEmpty());
        EXPECT_THAT(m_lines, testing::Not(testing::Contains(testing::HasSubstr("no effect"))));
    }

    /// They are let go in the next frame.
    void TapAtOnce(const std::vector<std::string>& controls)
    {
        for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended})
        {
            for (size_t finger = 0; finger < controls.size(); ++finger)
                InputQueue::Add(
                    engine::TouchEvent{static_cast<int>(finger), phase, *engine::Aim::At(controls[finger]).point});
            if (phase == engine::TouchPhase::Began)
                Step();
        }
    }
};

TEST_F(HastyHands, OnlyTheFirstOfTwoFingersCountsWhenItLeavesTheScreen)
{
    TapAtOnce({"StageDetails/Back", "StageDetails/Next"});
    Step(30);
    EXPECT_EQ(TopScreen(), "StageSelect");
}

TEST_F(HastyHands, AScreenThatIsLeftAndEnteredInOneFrameStaysInSight)
{
    TapAtOnce({"StageDetails/Next"});
    Hit({engine::Key::Escape});
    EXPECT_EQ(TopScreen(), "StageDetails");
    EXPECT_TRUE(CanClick("StageDetails/Next"));
}

} // namespace
