/*
 * Reads the daily missions and the server clock afresh on each call and stores nothing.
 */
#include "screens/events/DailyModeScreen.h"

#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "game/GameContext.h"
#include "online/GameClock.h"

STAND_IN const DailyModeDefinition* DailyModeScreen::CurrentDayDefintion(bool)
{
    const auto& days = GameContext::Instance()->BalancingManager->DailyModeDefinitions()->NewUserActiveDailyMissions();
    return days.empty() ? nullptr : days.front();
}

int DailyModeScreen::GetTimeTillNextDay()
{
    constexpr int LastSecondOfDay = 86399;
    const base::DateTime now = Utils::GetServerTime();
    // At 12:00:00 this is 86399 - 43200 = 43199, and at 23:59:59 it reaches 0.
    return LastSecondOfDay - (now.Hour() * 3600 + now.Minute() * 60 + now.Second());
}
