// Whatever the armory shows can be won.

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/assets/Folders.h"
#include "engine/controls/Aim.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Unlocks.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/story/StageSelectScreen.h"
#include "support/MenuTour.h"
#include "support/StartedGame.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>
#include <regex>

using engine::Key;
using Progress = ProgressionConditionData::ProgressType;

namespace
{

class Prizes : public StartedGameTest
{
protected:
    Prizes() : StartedGameTest({.frame = 0.04f}) { StartMenus(); }
    ~Prizes() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    /// Takes the main button of whatever comes, until the screen is at rest.
    void TakeAllOn(std::string_view screen)
    {
        constexpr int longestRest = 6; // half seconds
        for (int wait = 0, rest = 0; rest < longestRest; ++wait)
        {
            ASSERT_LT(wait, 600) << "stuck on " << TopScreen();
            if (TopScreen() == "GenericRewardPopup")
                EXPECT_TRUE(engine::FindAllByPath("GenericRewardPopup/Content/Prize").at(0)->ActiveInHierarchy())
                    << "a page without a prize";
            const bool isBusy = TopScreen() != screen || StageSelectScreen::Instance->IsAnimating();
            rest = isBusy ? 0 : rest + 1;
            if (TopScreen() == "EndingUnlocked")
                Hit({Key::Escape}); // it leads to the last stage
            else if (TopScreen() != screen)
                Agree();
            Step(12);
        }
    }
    /// Without the end that a game has which is quit.
    void KillAndRestart()
    {
        namespace fs = std::filesystem;
        const fs::path save = ScratchFolder() / "save of a killed game";
        fs::copy(m_save.Path(), save, fs::copy_options::recursive);
        Restart([&] {
            m_save.Clear();
            fs::copy(save, m_save.Path(), fs::copy_options::recursive);
            fs::remove_all(save);
        });
    }
    static void ExpectAllOf(Utils::RewardType ladder)
    {
        for (const Utils::Unlock& rung : Utils::GetUnlocksOrdered(ladder))
            EXPECT_TRUE(rung.IsUnlocked()) << "for " << rung.ProgressionCondition->Target << ": "
                                           << static_cast<int>(rung.UnlockType) << ' ' << rung.Index;
    }
    static std::set<int> NumbersUnder(const std::string& key)
    {
        std::set<int> numbers;
        for (const char* folder : {"assets/definitions/SideStories", "live/events"})
            for (const auto& file : std::filesystem::directory_iterator(SourceRoot() / folder))
            {
                const std::string text = engine::ReadWholeFile(file.path()).value();
                const std::regex list('"' + key + R"(": \[(\d+)\])");
                if (std::smatch match; std::regex_search(text, match, list))
                    numbers.insert(std::stoi(match[1]));
            }
        return numbers;
    }
};

TEST_F(Prizes, OfTheStoryComeWithItsStars)
{
    MenuTour::WinStages(MenuTour::StagesWithStars(), Constants::ChallengesPerStage);
    for (ChapterProgress& chapter : Profile().ChapterProgress())
        for (int stage = 0; stage < chapter.ChapterDefinition().NumStages(); ++stage)
            for (const int star : {0, 1}) // elite ones, for the last rung
                chapter.SetChallengeComplete(stage, star, true);
    for (const ChapterProgress& chapter : Profile().ChapterProgress())
        chapter.SaveToProfile(Profile());
    Profile().Flush();
    Restart();
    Click("Cards/Story");
    ASSERT_NO_FATAL_FAILURE(TakeAllOn("StageSelect"));
    ExpectAllOf(Utils::RewardType::Story);
}

TEST_F(Prizes, OfTheDailyRoadsComeWithTheirGoals)
{
    MenuTour::WinStages(8, 1);
    Profile().SetValue(ProfileKeys::DailyModeGoalsEarned, 30);
    Profile().Flush();
    Restart();
    UI().Trigger("FrameDailyOnClick");
    ASSERT_NO_FATAL_FAILURE(TakeAllOn("DailyMode"));
    ExpectAllOf(Utils::RewardType::Daily);
}

TEST_F(Prizes, OfTheDailyRoadsComeOnceThoughTheGameIsKilledBeforeAndUnderEach)
{
    const auto areCounted = [] { return Profile().GetValue(ProfileKeys::DailyModeGoalsAwarded).ToInt32() == 30; };
    const auto isPrizeShown = [] { return TopScreen() != "DailyMode"; };
    const auto killWhen = [this](const std::function<bool()>& isTime) {
        UI().Trigger("FrameDailyOnClick");
        WaitForScreen("DailyMode");
        ASSERT_TRUE(StepUntil(isTime));
        KillAndRestart();
    };
    MenuTour::WinStages(8, 1);
    Profile().SetValue(ProfileKeys::DailyModeGoalsEarned, 30);
    ASSERT_NO_FATAL_FAILURE(killWhen(areCounted));
    for (size_t prize = 0; prize < Utils::GetUnlocksOrdered(Utils::RewardType::Daily).size(); ++prize)
        ASSERT_NO_FATAL_FAILURE(killWhen(isPrizeShown));
    ExpectAllOf(Utils::RewardType::Daily);
}

TEST_F(Prizes, OfEventsAndSideStoriesAreOfferedThere)
{
    const std::set<int> weapons = NumbersUnder("WeaponPrizes");
    const std::set<int> companions = NumbersUnder("CompanionPrizes");
    const auto isOffered = [](Progress way) { return way == Progress::Events || way == Progress::SideStory; };
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
        EXPECT_EQ(isOffered(weapon->UnlockCondition()), weapons.contains(weapon->m_weaponIndex)) << weapon->Name();
    for (const auto& companion : Utils::GetCompanionList())
        EXPECT_EQ(isOffered(companion->UnlockCondition()), companions.contains(companion->m_companionIndex))
            << companion->Name();
}

TEST_F(Prizes, OfThoseWhoHaveDoneItAllIsEverySkin)
{
    MenuTour::WinStages(MenuTour::StagesWithStars() + 1, 1);
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
    {
        Profile().SetValue(ProfileKeys::WeaponLevel(weapon->m_weaponIndex), weapon->NumWeaponLevels() - 1);
        Profile().SetValue(ProfileKeys::StatZombiesKilledBy(weapon->m_weaponIndex), 0);
    }
    WeaponSkinsManager& skins = *GameContext::Instance()->WeaponSkinsManager;
    skins.UpdateUnlockMissions(); // some count from here
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
        Profile().SetValue(ProfileKeys::StatZombiesKilledBy(weapon->m_weaponIndex), 1000);
    Profile().SetValue(ProfileKeys::StatKillsByGrenade, 200);
    Profile().SetValue(ProfileKeys::DailyModeWeeklyFinishedTotal, 30);
    for (size_t taken = 0; taken < skins.GetAllSkins().size(); ++taken)
    {
        skins.UpdateUnlockMissions();
        skins.BuyNext();
    }
    for (const auto& [weapon, skin] : skins.GetAllSkins())
        if (skin->m_unlockCondition.m_type !=
            WeaponSkinUnlockCondition::SkinUnlockMissionType::CompleteEventDifficultyXYtimes)
            EXPECT_TRUE(Utils::IsWeaponSkinUnlocked(*weapon, skin->m_id)) << skin->m_name;
}

} // namespace
