#include "engine/scenes/Scene.h"
#include "game/GameModeManager.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "screens/HubFixture.h"
#include "screens/story/StageSelectScreen.h"
#include "support/StrollingPlayer.h"

namespace
{

/// Somebody before whom lies the last stage of the story.
class StoryEndTest : public AtTheHub
{
protected:
    StoryEndTest()
    {
        CompleteStages(StoryStage::Final().IndexInStory());
        Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 3); // none is new
        Profile().SetValue(ProfileKeys::DailyModeNumAttempts, 1);          // the hub speaks of the story again
        Profile().Flush();
        ComeBack();
    }

    void BeginLastStage()
    {
        Click("Cards/Story");
        WaitForMap();
        Click("Chapter07/Stage3");
        Click("StageDetails/Next");
        Click("Weapons/Card[1]");
        Click("Weapons/Card[2]");
        Click("PreRunEquip/Play");
        WaitForOpening();
    }
    void RunToTheEnd()
    {
        constexpr int LongestRun = 15'000; // frames
        Click("HUD/IntroSkip");
        StrollingPlayer player;
        for (int frame = 0; frame < LongestRun && !GameContext::Instance()->GameModeManager->m_runCompleted; ++frame)
        {
            player.Play();
            Step();
        }
    }
    void WatchEnding()
    {
        Click("HUD/IntroSkip"); // there are still those on the shore
        ASSERT_TRUE(StepUntil([] { return CanClick("HUD/GameEndShoot"); }));
        Click("HUD/GameEndShoot");
        ASSERT_TRUE(StepUntil([] { return engine::Scenes::Find("CreditsPopup") != nullptr; }));
        Click("CreditsPopup/Content/Close");
    }
    void WaitForMap()
    {
        WaitForScreen("StageSelect");
        ASSERT_TRUE(StepUntil([] { return !StageSelectScreen::Instance->IsAnimating(); }));
    }
    bool FindsLampsOnFirstRoad()
    {
        EnterRun("Level01");
        const bool hasLamps = !engine::FindAllByPath("ColumnsLamp(Clone)/WayLamp(Clone)").empty();
        LeaveRun();
        return hasLamps;
    }
};

TEST_F(StoryEndTest, IsRememberedOnTheFirstRoadAndAtTheHub)
{
    EXPECT_EQ(TextOf("Hub/Subtitle"), "Continue chapter 7");
    EXPECT_FALSE(FindsLampsOnFirstRoad());
    Restart();
    BeginLastStage();
    RunToTheEnd();
    WatchEnding();
    WaitForScreen("PopupGeneralMessage");
    Restart();
    EXPECT_TRUE(FindsLampsOnFirstRoad());
    Restart();
    EXPECT_EQ(TextOf("Hub/Subtitle"), "One road, three endings");
}

/// Earlier versions noted the ending alone.
TEST_F(StoryEndTest, IsKnownFromTheEndingToo)
{
    const auto takeSaveWith = [](int stages) {
        CompleteStages(stages);
        Profile().Flush();
        CloudSaveHelper::UpdateProfileFromCloudSave(CloudSaveHelper::GeneratePrivateCloudSave(), true);
    };
    Profile().SetValue(ProfileKeys::HasSeenEndGameCutscene(2), true);
    Restart();
    EXPECT_EQ(TextOf("Hub/Subtitle"), "One road, three endings");
    EXPECT_TRUE(FindsLampsOnFirstRoad());
    takeSaveWith(StoryStage::Final().IndexInStory());
    EXPECT_TRUE(Profile().IsFinalCompleted());
    takeSaveWith(10);
    EXPECT_FALSE(Profile().IsFinalCompleted()) << "another story";
    Profile().SetValue(ProfileKeys::HasSeenEndGameCutscene(3), true);
    Restart();
    EXPECT_EQ(TextOf("Hub/Subtitle"), "Play chapter 3");
}

} // namespace
