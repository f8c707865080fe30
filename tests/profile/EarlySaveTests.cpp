/*
 * Starts the game twice on a journal saved when the story was laid out differently, and expects
 * the same stars, weapon levels, currency, volume and language both times. The journal has to lie
 * in place before StartMenus reads it. Restart then shows that what the first start made of it can
 * be read again.
 */
#include "game/StoryRun.h"
#include "liveops/ChapterProgress.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"
#include "text/Localisation.h"
#include "utils/Constants.h"

#include <gmock/gmock.h>

namespace
{

using EarlySaveTest = StartedGameTest;

/// It was written when the story had two chapters of four stages, of which seven were won.
TEST_F(EarlySaveTest, TheStoryGoesOnWhereverItsStagesLieNow)
{
    std::filesystem::copy(SourceRoot() / "tests/profile/saves/two-chapters.storage", m_save.Journal());
    const auto expectAll = [] {
        EXPECT_EQ(StoryStage::Newest(Profile()), (StoryStage{1, 1}));
        // The stars run on across the chapter borders, however many stages a chapter has, until
        // eight counts are known: the seven stages won and the untouched one behind them. They add
        // up to 23, without the two from the elite stage.
        std::vector<int> stars;
        for (const ChapterProgress& chapter : Profile().ChapterProgress())
            for (int stage = 0; stage < chapter.ChapterDefinition().NumStages() && stars.size() < 8; ++stage)
            {
                int count = 0;
                for (int star = 0; star < Constants::ChallengesPerStage; ++star)
                    count += chapter.IsChallengeComplete(stage, star, false);
                stars.push_back(count);
            }
        EXPECT_THAT(stars, testing::ElementsAre(5, 5, 3, 2, 4, 1, 3, 0));
        EXPECT_EQ(Profile().TotalStoryStageChallengesComplete(), 23 + 2) << "two were won in an elite stage";
        for (const auto& [weapon, level] : {std::pair(1, 1), {13, 2}, {2, 0}, {36, -1}})
            EXPECT_EQ(Profile().GetValue(ProfileKeys::WeaponLevel(weapon)).ToInt32(), level) << weapon;
        EXPECT_EQ(Profile().GetCompanionLevel(0), 1);
        EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 275);
        EXPECT_EQ(Profile().GetValue(ProfileKeys::MusicVolume).ToSingle(), 0.25f);
        EXPECT_EQ(Localisation::Instance()->CurrentLanguage(), "german");
    };
    StartMenus();
    expectAll();
    Restart();
    expectAll();
    // Neither start may have logged an error on the way.
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

} // namespace
