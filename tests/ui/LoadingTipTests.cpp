/*
 * Checks which tip the loading screen picks and when it tells its listeners. The fixture supplies
 * five tips, a profile and scripted random numbers; a test sets the progress, calls Start and
 * raises phase changes, mostly through Enter. Drawn ranges exclude their upper end, so "int 0 4"
 * means that four tips were candidates.
 */
#include "support/Fields.h"
#include "support/GameFixture.h"
#include "support/ScriptedRandom.h"

#include "content/sprites/LoadingScreenTipList.h"
#include "engine/assets/Preferences.h"
#include "profile/ProfileKeys.h"
#include "ui/UIManager.h"
#include "ui/loading/LoadingBarContext.h"
#include "ui/loading/LoadingBarInstance.h"
#include "ui/loading/LoadingScreenTipManager.h"

using namespace engine;

namespace
{

/// Five tips for the stages 0, 0, 3, 5 and 9 of the story; the third has to be seen at stage 5.
class LoadingTips : public GameTest
{
protected:
    LoadingTips()
    {
        Preferences::SetInt("FirstBootDone", 1);
        // The tips are out of order here, yet the tests count on tip 0 coming first, so the
        // manager has to sort them.
        OverwriteFromJson(R"({ "m_tips": [
            { "m_tipNumber": 4, "m_unlockStage": 9 }, { "m_tipNumber": 0 }, { "m_tipNumber": 1 },
            { "m_tipNumber": 2, "m_unlockStage": 3, "m_forceOnStage": 5 }, { "m_tipNumber": 3, "m_unlockStage": 5 }
        ] })",
                          m_list);
        SceneObject* object = SceneObject::Create("Tips");
        object->SetActive(false);
        m_tips = object->AddComponent<LoadingScreenTipManager>();
        SetField(*m_tips, "m_tips", Ref<LoadingScreenTipList>(&m_list));
        object->SetActive(true);
        m_game->LoadingScreenTipManager = m_tips;
        m_tips->OnTipRefresh.Add(m_tips, [] { test::Story().push_back("tip"); });
        MakeProfile();
    }
    // Preferences outlive a test, so they are cleared for the next one.
    ~LoadingTips() override { Preferences::DeleteAll(); }

    void Start()
    {
        m_tips->Initialise();
        m_ui = AddPart<UIManager>("UI");
    }
    // Stages count from 0, so four completed stages mean that the highest is 3.
    void CompleteStages(int count) { m_game->PlayerProfile->ChapterProgress()[0].SetHighestStageCompleted(count - 1); }
    /// The tip's number after the change, and whether anyone was told.
    std::string Enter(std::string_view phase)
    {
        m_ui->OnPhaseChangeBegin.Raise(phase, false, "");
        // Cutting the prefix leaves the last digit: "LOADING_TIP_003" becomes "3".
        return m_tips->CurrentTipKey().substr(std::string_view("LOADING_TIP_00").size()) +
               (test::TakeStory().empty() ? " kept" : "");
    }

    LoadingScreenTipList m_list;
    LoadingScreenTipManager* m_tips = nullptr;
    UIManager* m_ui = nullptr;
    ScriptedRandom m_random;
};

TEST_F(LoadingTips, ComeFromAsFarAsThePlayerHasCome)
{
    CompleteStages(4);
    Start();
    EXPECT_EQ(m_tips->CurrentTipKey(), "LOADING_TIP_000");
    EXPECT_EQ(m_tips->CurrentTipTitle(), "LOADING_TIP_TITLE_000");
    m_random.Add({3});
    // After four stages the fifth is next, so the tips unlocked at 0, 0, 3 and 5 take part and the
    // one at 9 does not.
    EXPECT_EQ(Enter("Menu"), "3");
    EXPECT_EQ(m_random.TakeDraws(), test::Lines{"int 0 4"});
}

TEST_F(LoadingTips, AreAllThereForWhoeverStartsAfterTheLastStage)
{
    for (ChapterProgress& chapter : m_game->PlayerProfile->ChapterProgress())
        chapter.SetHighestStageCompleted(99);
    Start();
    Enter("Menu");
    EXPECT_EQ(m_random.TakeDraws(), test::Lines{"int 0 5"});
}

TEST_F(LoadingTips, OfTheEndgameKeepNoOthersAway)
{
    m_list.m_tips.front().m_forceForZQ1E = true;
    m_game->PlayerProfile->SetValue(ProfileKeys::ZQ1EDaily, true);
    CompleteStages(2);
    Start();
    // Two completed stages open tips 0, 1 and 2; the forced tip 4 joins them as the fourth
    // candidate instead of replacing them.
    Enter("Menu");
    EXPECT_EQ(m_random.TakeDraws(), test::Lines{"int 0 4"});
}

TEST_F(LoadingTips, TeachAStageOnceWhenItIsNew)
{
    CompleteStages(4);
    Start();
    // Index 4 is stage 5, the one that tip 2 is forced on.
    m_game->PlayerProfile->SetValue(ProfileKeys::RunStageIndex, 4);
    EXPECT_EQ(Enter("Menu"), "0") << "only runs teach";
    EXPECT_EQ(Enter("Reload"), "2");
    EXPECT_EQ(Enter("Game"), "2") << "the tip of the reload stays";
    EXPECT_EQ(Enter("Game"), "0");
    m_tips->Sort();
    EXPECT_EQ(Enter("Game"), "0") << "the profile remembers it";

    // Forgetting that the tip was shown leaves the completed stage as the only reason not to force
    // it.
    m_game->PlayerProfile->SetValue("UILoadingScreenHasBeenForced_002", false);
    m_tips->Sort();
    CompleteStages(5);
    EXPECT_EQ(Enter("Game"), "0") << "played before";
}

TEST_F(LoadingTips, AreChosenAheadOfAChangeThatSomebodyForces)
{
    Start();
    m_random.Add({1, 0});
    // Asking twice must not use up the 1 before it is shown, or the 0 would come out first.
    m_tips->ForceChangePhase("Menu");
    m_tips->ForceChangePhase("Menu");
    EXPECT_EQ(Enter("Game"), "1");
    EXPECT_EQ(Enter("Menu"), "0");
}

TEST_F(LoadingTips, TellTheFirstTimeWhyItTakesLong)
{
    Preferences::SetInt("FirstBootDone", 0);
    Start();
    m_ui->OnPhaseChangeBegin.Raise("Boot", true, "");
    EXPECT_EQ(m_tips->CurrentTipKey(), "INITIAL_LOAD_TIMES_MESSAGE");
    EXPECT_EQ(test::TakeStory().size(), 1u);

    auto* bar = AddPart<LoadingBarInstance>("Bar");
    m_ui->OnPhaseChangeBegin.Raise("Menu", true, "");
    bar->OnProgressChange.Raise(0.39f, 1.0f);
    EXPECT_EQ(test::TakeStory().size(), 0u);
    // The message gives way once, when progress reaches 0.4; going on to 0.5 must not refresh the
    // tip again.
    bar->OnProgressChange.Raise(0.4f, 1.0f);
    bar->OnProgressChange.Raise(0.5f, 1.0f);
    EXPECT_EQ(test::TakeStory().size(), 1u);
    EXPECT_EQ(m_tips->CurrentTipKey(), "LOADING_TIP_000");

    // If the next change drew a tip, this number would make it tip 1.
    m_random.Add({1});
    EXPECT_EQ(Enter("Boot"), "0 kept") << "every later start keeps what it finds";
}

TEST_F(LoadingTips, MayBeMissing)
{
    m_list.m_tips.clear();
    Start();
    EXPECT_EQ(Enter("Game"), "0");
    EXPECT_EQ(Enter("Menu"), "0");
    m_tips->SetTip(3);
}

} // namespace
