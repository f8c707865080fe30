// What the backend's configuration takes out of the tutorial.

#include "TipTest.h"

#include "screens/story/StageSelectScreen.h"
#include "support/OwnBackend.h"
#include "tutorial/NUFRemoteOverride.h"

using engine::Key;

namespace
{

class BackendSwitches : public TipTest
{
protected:
    // The base is built before m_backend, so the game can only begin here, once the backend exists
    // and is connected.
    BackendSwitches() : TipTest(3, false, NUFStep::PreRunEquipSelectDog)
    {
        m_backend.ConnectTo(m_connection);
        Begin();
    }

    // The list of disabled steps is a JSON array within a string, hence the escaped quotes.
    OwnBackend m_backend{R"({"resources": {
        "KeyValueConfig": {"NUFContextualEnabled_17": "False", "NUFContextualEnabled_18": "no"},
        "NUFOverride": {"NUFDisabled": "[\"PreRunEquipSelectDog\", \"SomethingNewer\"]", "NUFDisableDailyNUF": "true"}
    }})"};
};

TEST_F(BackendSwitches, TakeOutStepsWhoseTurnComes)
{
    NUFManager& tutorial = *GameContext::Instance()->NUFManager;
    // The configuration arrives while the game is already running, so the test has to wait for it.
    ASSERT_TRUE(StepUntil([&] { return tutorial.RemoteOverrides().IsNufStepDisabled(NUFStep::PreRunEquipSelectDog); }));
    EXPECT_TRUE(tutorial.RemoteOverrides().IsDailyNUFDisabled());
    EXPECT_FALSE(tutorial.RemoteOverrides().IsNufStepDisabled(NUFStep::RateGame)) << "the list replaces the old one";
    // Starting over makes the tutorial look for its step again; it must pass over the disabled one
    // and come to the next.
    tutorial.Restart();
    Wait(0.5f);
    EXPECT_EQ(CurrentStep(), NUFStep::UnlockSideStoryMode);
}

TEST_F(BackendSwitches, KeepTipsAwayFromTheNextStartOn)
{
    // Leaves time for the configuration to arrive, since it counts for tips only from the next
    // start.
    Wait(3.0f);
    Restart();
    for (const auto& tip : GameContext::Instance()->NUFManager->ContextualNUFSteps())
        if (tip->GetObject()->Name() == "Ladder" || tip->GetObject()->Name() == "Upgrade")
            EXPECT_EQ(tip->ShouldEnable(), tip->GetObject()->Name() == "Upgrade") << "only \"false\" is no";
    UI().Trigger("FrameStoryOnClick");
    // The screen can be on top while it still moves, so the loop waits for both. It gives up after
    // 100 waits of half a second.
    for (int wait = 0; TopScreen() != "StageSelect" || StageSelectScreen::Instance->IsAnimating(); ++wait)
    {
        ASSERT_LT(wait, 100) << "stuck on " << TopScreen();
        if (TopScreen() != "StageSelect")
            Hit({Key::Return});
        Wait(0.5f);
    }
    Click("Reward/Ladder");
    WaitForScreen("StoryRewardsLadder");
    // Long enough for the tip to appear if it were still enabled.
    Wait(3.0f);
    EXPECT_FALSE(CanClick("InputShield/TapToContinue"));
    EXPECT_FALSE(IsDone("Ladder"));
}

} // namespace
