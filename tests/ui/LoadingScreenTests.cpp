/*
 * Runs the started game to check what covers it while it loads: the loading screen with its bar or
 * spinner, the way through it for a retry and at the first start, and the input shield with the
 * tutorial's panels. Most tests begin in the menus, but the first load is watched from before the
 * game starts.
 */
#include "engine/controls/RectTransform.h"
#include "engine/objects/Objects.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"
#include "ui/loading/LoadingScreen.h"
#include "ui/shield/InputShieldScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{

class LoadingScreens : public StartedGameTest
{
protected:
    LoadingScreens() { StartMenus(); }

    static engine::SceneObject& Loading() { return *UI().GetUIScreen("Loading")->GetObject(); }
};

TEST_F(LoadingScreens, ShowABarOrASpinner)
{
    std::vector<bool> shown;
    const engine::Subscription listener =
        LoadingScreen::OnLoadingScreenActive.Add([&](bool active) { shown.push_back(active); });
    // The second argument chooses the spinner (true) or the bar (false).
    UI().EnableLoadingScreen(true, true, false);
    const engine::SceneObject& bar = *Loading().FindBelowByName("LoadingBar");
    const engine::SceneObject& spinner = *Loading().FindBelowByName("Spinner");
    EXPECT_TRUE(spinner.ActiveSelf() && !bar.ActiveSelf());
    const float before = spinner.Transform().LocalEulerAngles().z;
    Step(25); // half a second: two steps
    // Each step turns the spinner by -30 degrees. Angles read back from 0 to 360, so a start at 0
    // ends at 300.
    EXPECT_NEAR(spinner.Transform().LocalEulerAngles().z, before + 360.0f - 60.0f, 0.01f);

    UI().EnableLoadingScreen(false, false, false);
    UI().EnableLoadingScreen(true, false, false);
    EXPECT_TRUE(bar.ActiveSelf() && !spinner.ActiveSelf());
    UI().EnableLoadingScreen(false, false, false);
    EXPECT_THAT(shown, ElementsAre(true, false, true, false));
}

TEST_F(LoadingScreens, StartTheStageAgainForARetry)
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    EXPECT_FALSE(profile.GetValue(ProfileKeys::RunReplayingStage).ToBoolean());
    // The retry goes through the "Reload" phase, and the run must be marked as a replay by the
    // time the game screen is up.
    UI().StartRoutine(UI().ChangePhase("Reload", "ReloadScreen"));
    WaitForScreen("Game");
    EXPECT_TRUE(profile.GetValue(ProfileKeys::RunReplayingStage).ToBoolean());
    EXPECT_FALSE(profile.GetValue(ProfileKeys::RunShowIntroCutscene).ToBoolean());
    EXPECT_TRUE(Loading().ActiveSelf()) << "the level is still to come";
    EXPECT_THAT(m_errors, ElementsAre());
}

using FirstLoad = StartedGameTest;
TEST_F(FirstLoad, EndsWithAFullBarHoweverQuickItIs)
{
    StartGame();
    float filled = 0.0f;
    const auto isOver = [&] {
        const UIScreen* loading = GameContext::Initialised() ? UI().GetUIScreen("Loading") : nullptr;
        // The screen is absent both before and after loading. Only a fill seen above 0 tells the
        // two apart, and the last value seen before the screen went is kept for the check.
        if (!loading || !loading->GetObject()->ActiveInHierarchy())
            return filled > 0.0f;
        filled = loading->GetObject()->FindBelowByName("Fill")->GetComponent<engine::RectTransform>()->AnchorMax().x;
        return false;
    };
    EXPECT_TRUE(StepUntil(isOver));
    EXPECT_EQ(filled, 1.0f);
}

using InputShield = LoadingScreens;
TEST_F(InputShield, HidesWhatTheTutorialShowed)
{
    InputShieldScreen& shield = *UI().InputShield();
    engine::SceneObject* panels = shield.GetObject()->FindBelowByName("Instructions");
    engine::SceneObject* panel = engine::SceneObject::Create("Jump", panels);
    // The end of the tag is the name the shield is asked for, so "Duck" leaves this panel alone.
    panel->SetTag("NUF/Info/Jump");
    panel->SetActive(false);
    shield.EnableNUFInstructions("Duck", true);
    EXPECT_FALSE(panel->ActiveSelf());
    shield.EnableNUFInstructions("Jump", true);
    EXPECT_TRUE(panel->ActiveSelf());
    shield.EnableNUFUI("Jump", false); // there is no animator
    EXPECT_FALSE(panel->ActiveSelf());
    EXPECT_FALSE(shield.GetObject()->FindBelowByName("Darkness")->ActiveSelf());
}

} // namespace
