/*
 * Enters screens by raising the UI event by hand and checks which hero the character manager then
 * reports. The day's override counts only while the profile's current mode is daily, the armory
 * screen sets it aside, and an empty override brings the usual hero back.
 */
#include "content/CharacterDataManager.h"
#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedRun.h"
#include "ui/UIManager.h"

using CharacterTest = StartedRunTest;

TEST_F(CharacterTest, IsWhomTheDayNamesExceptInTheArmory)
{
    StartMenus();
    const auto game = GameContext::Instance();
    const CharacterDataManager& heroes = *game->CharacterDataManager;
    DailyModeDefinitions& days = *game->BalancingManager->DailyModeDefinitions();
    DailyModeDefinition& day = *days.GetDay(DailyModeDefinitions::DayOfToday()->m_Index);
    Profile().SetValue(ProfileKeys::RunDailyModeIndex, day.m_Index + 1); // played last
    day.m_characterOverride = "Guest";
    const auto heroOn = [&](std::string_view screen) {
        game->UIManager->OnScreenEnterEvent.Raise(screen);
        return heroes.CurrentCharacterName();
    };
    EXPECT_EQ(heroOn("Hub"), "Zoroz");

    // The same override on the same screen had no effect a moment ago; the mode alone makes the
    // difference.
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    EXPECT_EQ(heroOn("Hub"), "Guest");
    m_errors.clear(); // no such hero ships
    EXPECT_EQ(heroOn("ArmoryWeaponSelectScreen"), "Zoroz");
    // The armory still needs a real hero to show, even though the override names one that cannot
    // be found.
    EXPECT_NE(heroes.CurrentCharacter(), nullptr);
    day.m_characterOverride.clear();
    EXPECT_EQ(heroOn("Hub"), "Zoroz");
}
