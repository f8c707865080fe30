#include "support/StartedGame.h"

#include <gmock/gmock.h>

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
