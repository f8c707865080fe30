// Whoever presses something else than a lesson in the menus asks for comes on all the same, and so does whoever can't
// press what it asks for.

#include "engine/controls/Selectable.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/CuriousPlayer.h"
#include "support/LoyalPlayer.h"
#include "support/SteppedGame.h"
#include "tutorial/NUFManager.h"
#include "ui/UIManager.h"
#include "ui/shield/InputShield.h"

#include <gmock/gmock.h>

namespace
{

/// From the end of one run to the beginning of the next.
struct Evening
{
    const char* name; // by the stage that is won
    NUFStep begin;
    std::vector<std::string> lessons; // screens, and what is to be pressed there
    size_t closing;                   // so many of them, the first ones, close everything else
    bool online = false;              // else there are no events

    friend void PrintTo(const Evening& evening, std::ostream* stream) { *stream << evening.name; }
};

constexpr int LongestWay = 6000; // frames: two minutes
constexpr int LongestHaste = 50;

bool PlaysUntil(NewPlayer& player, const std::function<bool()>& isOver)
{
    for (int frame = 0; frame < LongestWay && !isOver(); ++frame)
        player.Play();
    return isOver();
}

bool IsInMenus()
{
    return SteppedGame::TopScreen() != "Game";
}

class LongLessons : public testing::TestWithParam<std::tuple<Evening, NewPlayer::Device>>
{};

/// A start of the game may repair what the run before has left, so each evening begins with that run.
TEST_P(LongLessons, LeadOnWhateverElseIsPressed)
{
    const auto& [evening, device] = GetParam();
    CuriousPlayer::Memory memory;
    bool hasTried = true;
    for (int haste = 0; hasTried || haste <= LongestHaste; haste += 4)
    {
        SteppedGame game({.online = evening.online, .tutorial = true});
        NewPlayer::BeginAt(game, evening.begin);
        LoyalPlayer(game).WinRun();
        SteppedGame::Profile().SetValue(ProfileKeys::UserNameDefined, true); // they can't write it
        CuriousPlayer player(game, device, haste, memory);
        EXPECT_TRUE(PlaysUntil(player, IsInMenus) && PlaysUntil(player, std::not_fn(IsInMenus)))
            << "stuck on " << SteppedGame::TopScreen() << " after " << testing::PrintToString(player.Deeds());
        hasTried = !player.Deeds().empty();
    }
    for (const std::string& lesson : evening.lessons)
        EXPECT_TRUE(memory.tried.contains(lesson)) << "nobody was taught " << lesson;
}

const Evening Evenings[] = {
    {"FirstStage",
     NUFStep::PlayFirstStage,
     {"StageSelect/Weapons", "ArmoryWeaponSelect/Shotgun01", "ArmoryWeaponDetails/Upgrade", "ArmoryWeaponDetails/Run",
      "Hub/Story", "StageSelect/Stage2", "StageDetails/TapToContinue", "StageDetails/Next", "PreRunEquip/Card",
      "PreRunEquip/Play"},
     5},
    {"SecondStage",
     NUFStep::PlaySecondStage,
     {"StageSelect/Weapons", "ArmoryWeaponSelect/Pistol01", "ArmoryWeaponDetails/Upgrade", "ArmoryWeaponDetails/Run",
      "Hub/Daily"},
     5},
    {"ThirdStage", NUFStep::UnlockCompanion, {"PreRunEquip/Companion", "PreRunEquip/Choose"}, 0},
    {"FourthStage", NUFStep::PreRunEquipSelectDog, {"StageSelect/Run", "Hub/SideStories"}, 2},
    {"FifthStage", NUFStep::UnlockSideStoryMode, {"StageSelect/Run", "Hub/EventEasy"}, 2, true},
    {"SixthStage", NUFStep::ShowSideStoryMode, {"ArmoryWeaponDetails/Equip", "PreRunEquip/Ammo"}, 2},
};

INSTANTIATE_TEST_SUITE_P(, LongLessons,
                         testing::Combine(testing::ValuesIn(Evenings),
                                          testing::Values(NewPlayer::Device::Keys, NewPlayer::Device::Gamepad)),
                         [](const auto& info) {
                             const bool hasPad = std::get<1>(info.param) == NewPlayer::Device::Gamepad;
                             return std::get<0>(info.param).name + std::string(hasPad ? "ByGamepad" : "ByMouse");
                         });

/// What befalls the one control that a lesson leaves usable, as somebody presses it.
enum class Mishap
{
    FailsOnce,
    Fails,     // as long as the lesson keeps everything else closed
    IsCovered, // so long, too
};

/// Whoever begins again with the same memory meets with it at the next lesson.
class UnluckyPlayer : public LoyalPlayer
{
public:
    UnluckyPlayer(SteppedGame& game, Mishap mishap, std::set<std::string>& lessons)
        : LoyalPlayer(game), m_mishap(mishap), m_lessons(lessons)
    {
        MayBeLockedIn = true;
    }

    void Play() override
    {
        const bool isAllClosed = !SteppedGame::UI().BackButtonEnabled;
        if (m_control && m_mishap == Mishap::IsCovered)
            Utils::EnableInputShield(isAllClosed, false);
        else if (m_control && m_mishap == Mishap::Fails && isAllClosed)
            m_control->SetInteractable(false);
        LoyalPlayer::Play();
    }
    const std::string& Lesson() const { return m_lesson; } // that went wrong; none: all had

protected:
    void Press(engine::SceneObject& control) override
    {
        const bool isAllElseClosed = !SteppedGame::World() && IsTaught(control) && !SteppedGame::UI().BackButtonEnabled;
        const bool isOnlyRead = control.Name() == "TapToContinue"; // one object for all lessons
        const std::string lesson = SteppedGame::TopScreen() + '/' + control.Name();
        if (!m_lesson.empty() || !isAllElseClosed || isOnlyRead || !m_lessons.insert(lesson).second)
            return LoyalPlayer::Press(control);
        m_lesson = lesson;
        m_control = control.GetComponent<engine::Selectable>();
        if (m_mishap != Mishap::IsCovered)
            m_control->SetInteractable(false);
    }

private:
    Mishap m_mishap;
    std::set<std::string>& m_lessons;
    std::string m_lesson;
    engine::Ref<engine::Selectable> m_control;
};

class LongMishaps : public testing::TestWithParam<std::tuple<Evening, Mishap>>
{};

TEST_P(LongMishaps, KeepNobodyFromTheNextStage)
{
    const auto& [evening, mishap] = GetParam();
    const auto isOnNextStage = [] {
        const PlayerProfile& profile = SteppedGame::Profile();
        return !IsInMenus() &&
               profile.GetValue(ProfileKeys::RunStageIndex).ToInt32() == StoryStage::Newest(profile).IndexInStory();
    };
    std::set<std::string> lessons;
    for (bool isUnlucky = true; isUnlucky;)
    {
        SteppedGame game({.online = evening.online, .tutorial = true});
        NewPlayer::BeginAt(game, evening.begin);
        LoyalPlayer(game).WinRun();
        UnluckyPlayer player(game, mishap, lessons);
        EXPECT_TRUE(PlaysUntil(player, IsInMenus) && PlaysUntil(player, isOnNextStage))
            << "stuck on " << SteppedGame::TopScreen() << " after " << player.Lesson();
        isUnlucky = !player.Lesson().empty();
        EXPECT_EQ(GameContext::Instance()->NUFManager->OnlyPoints(), isUnlucky) << player.Lesson();
    }
    const auto firstOpen = evening.lessons.begin() + static_cast<std::ptrdiff_t>(evening.closing);
    EXPECT_THAT(lessons, testing::UnorderedElementsAreArray(evening.lessons.begin(), firstOpen));
}

constexpr const char* MishapNames[] = {"FailsOnce", "Fails", "IsCovered"};

INSTANTIATE_TEST_SUITE_P(, LongMishaps,
                         testing::Combine(testing::ValuesIn(Evenings),
                                          testing::Values(Mishap::FailsOnce, Mishap::Fails, Mishap::IsCovered)),
                         [](const auto& info) {
                             return std::get<0>(info.param).name +
                                    std::string(MishapNames[static_cast<size_t>(std::get<1>(info.param))]);
                         });

} // namespace
