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
    DailyModeDefinition& day = game->BalancingManager->DailyModeDefinitions()->m_definitions.emplace_back();
    day.m_Index = 999;
    day.m_characterOverride = "Guest";
    Profile().SetValue(ProfileKeys::RunDailyModeIndex, day.m_Index);
    const auto heroOn = [&](std::string_view screen) {
        game->UIManager->OnScreenEnterEvent.Raise(screen);
        return heroes.CurrentCharacterName();
    };
    EXPECT_EQ(heroOn("Hub"), "Zoroz");

    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    EXPECT_EQ(heroOn("Hub"), "Guest");
    m_errors.clear(); // no such hero ships
    EXPECT_EQ(heroOn("ArmoryWeaponSelectScreen"), "Zoroz");
    EXPECT_NE(heroes.CurrentCharacter(), nullptr);
    day.m_characterOverride.clear();
    EXPECT_EQ(heroOn("Hub"), "Zoroz");
}
