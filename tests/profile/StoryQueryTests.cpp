#include "support/GameFixture.h"

#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/ProfileKeys.h"
#include "profile/StoryQueries.h"
#include "utils/Constants.h"

namespace
{

class Story : public GameTest
{
protected:
    /// Chapters of ten, ten and eight stages; the last stage of all has no elite stars.
    void GiveStars(bool elite)
    {
        auto& chapters = m_game->PlayerProfile->ChapterProgress();
        for (ChapterProgress& chapter : chapters)
        {
            const int stages =
                chapter.ChapterDefinition().NumStages() - (elite && &chapter == &chapters.back() ? 1 : 0);
            for (int star = 0; star < stages * Constants::ChallengesPerStage; ++star)
                chapter.SetChallengeComplete(star / Constants::ChallengesPerStage, star % Constants::ChallengesPerStage,
                                             elite);
            chapter.CheckEliteModeUnlocked();
        }
    }
};

TEST_F(Story, TellsWhetherStagesOfTheChapterAreLeft)
{
    PlayerProfile& profile = MakeProfile();
    const struct
    {
        int highestStage;
        bool incomplete, incompleteWithFinal;
    } cases[] = {{-1, true, true}, {7, true, true}, {8, false, true}};
    for (const auto& test : cases)
    {
        profile.ChapterProgress()[0].SetHighestStageCompleted(test.highestStage);
        EXPECT_EQ(Utils::GetCurrentChapterStagesIncomplete(false), test.incomplete) << test.highestStage;
        EXPECT_EQ(Utils::GetCurrentChapterStagesIncomplete(true), test.incompleteWithFinal) << test.highestStage;
    }
}

TEST_F(Story, TellsWhetherStarsAreLeft)
{
    MakeProfile();
    EXPECT_TRUE(Utils::HasIncompletedStageChallenges(false));
    GiveStars(false);
    EXPECT_FALSE(Utils::HasIncompletedStageChallenges(false));
    EXPECT_TRUE(Utils::HasIncompletedStageChallenges(true));
    GiveStars(true);
    EXPECT_FALSE(Utils::HasIncompletedStageChallenges(true));
}

TEST_F(Story, LetsDevelopersGiveAStar)
{
    PlayerProfile& profile = MakeProfile();
    profile.SetValue(ProfileKeys::UIChapterIndex, 1);
    profile.SetValue(ProfileKeys::UIStageChapterIndex, 3);
    Utils::DebugCompleteStageChallengeInMenu(2, true);
    EXPECT_TRUE(Restart().ChapterProgress()[1].IsChallengeComplete(3, 2, true));
}

TEST_F(Story, NamesEventsForAnalytics)
{
    EXPECT_EQ(Utils::ConvertEventNameFormat("EVENTS_MAJOR_TITLE_TIGER"), "EVENTS_MAJOR_TITLE_TIGER");
    m_game->SurvivalEventManager = AddPart<SurvivalEventManager>("Events");
    EXPECT_EQ(Utils::ConvertEventNameFormat("EVENTS_MAJOR_TITLE_TIGER"), "TIGER_00000000");
    const auto event = std::make_shared<EventDefinition>();
    event->m_limitedTimeEvent = std::make_shared<LimitedTimeEvent>(LimitedTimeEvent{.StartTimeRaw = 1696118400});
    m_game->SurvivalEventManager->SetCurrentEvent(event);
    EXPECT_EQ(Utils::ConvertEventNameFormat("EVENTS_MAJOR_TITLE_TIGER"), "TIGER_01102023");
}

} // namespace
