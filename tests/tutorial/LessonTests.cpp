// Whoever presses something else than a lesson in the menus asks for comes on all the same.

#include "support/CuriousPlayer.h"
#include "support/LoyalPlayer.h"
#include "support/SteppedGame.h"

#include <gmock/gmock.h>

namespace
{

/// From the end of one run to the beginning of the next.
struct Evening
{
    const char* name; // by the stage that is won
    NUFStep begin;
    std::vector<std::string> lessons; // screens, and what is to be pressed there

    friend void PrintTo(const Evening& evening, std::ostream* stream) { *stream << evening.name; }
};

class LongLessons : public testing::TestWithParam<std::tuple<Evening, NewPlayer::Device>>
{
protected:
    static constexpr int LongestWay = 6000; // frames: two minutes
    static constexpr int LongestHaste = 50;

    static bool PlaysUntil(CuriousPlayer& player, bool isRunning)
    {
        const auto isOver = [isRunning] { return (SteppedGame::TopScreen() == "Game") == isRunning; };
        for (int frame = 0; frame < LongestWay && !isOver(); ++frame)
            player.Play();
        return isOver();
    }
};

/// A start of the game may repair what the run before has left, so each evening begins with that run.
TEST_P(LongLessons, LeadOnWhateverElseIsPressed)
{
    const auto& [evening, device] = GetParam();
    CuriousPlayer::Memory memory;
    bool hasTried = true;
    for (int haste = 0; hasTried || haste <= LongestHaste; haste += 4)
    {
        SteppedGame game({.tutorial = true});
        NewPlayer::BeginAt(game, evening.begin);
        LoyalPlayer(game).WinRun();
        CuriousPlayer player(game, device, haste, memory);
        EXPECT_TRUE(PlaysUntil(player, false) && PlaysUntil(player, true))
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
      "PreRunEquip/Play"}},
    {"SecondStage",
     NUFStep::PlaySecondStage,
     {"StageSelect/Weapons", "ArmoryWeaponSelect/Pistol01", "ArmoryWeaponDetails/Upgrade", "ArmoryWeaponDetails/Run",
      "Hub/Daily"}},
    {"ThirdStage", NUFStep::UnlockCompanion, {"PreRunEquip/Companion", "PreRunEquip/Choose"}},
    {"FourthStage", NUFStep::PreRunEquipSelectDog, {"StageSelect/Run", "Hub/SideStories"}},
    {"SixthStage", NUFStep::ShowSideStoryMode, {"ArmoryWeaponDetails/Equip", "PreRunEquip/Ammo"}},
};

INSTANTIATE_TEST_SUITE_P(, LongLessons,
                         testing::Combine(testing::ValuesIn(Evenings),
                                          testing::Values(NewPlayer::Device::Keys, NewPlayer::Device::Gamepad)),
                         [](const auto& info) {
                             const bool hasPad = std::get<1>(info.param) == NewPlayer::Device::Gamepad;
                             return std::get<0>(info.param).name + std::string(hasPad ? "ByGamepad" : "ByMouse");
                         });

} // namespace
