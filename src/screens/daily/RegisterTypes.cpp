#include "screens/RegisterTypes.h"

#include "screens/daily/DailyCarnagePercentileUI.h"
#include "screens/daily/DailyEndedPopup.h"
#include "screens/daily/DailyKillCounter.h"
#include "screens/daily/DailyLeaderboardPopup.h"
#include "screens/daily/DailyModeBorrowedWeaponPopup.h"
#include "screens/daily/DailyModeResultsScreen.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/daily/FinalPlacementLeaderboardScoreUI.h"

void RegisterDailyScreenTypes()
{
    engine::TypeRegistry::Add<DailyCarnagePercentileUI>();
    engine::TypeRegistry::Add<DailyEndedPopup>();
    engine::TypeRegistry::Add<DailyKillCounter>();
    engine::TypeRegistry::Add<DailyLeaderboardPopup>();
    engine::TypeRegistry::Add<DailyModeBorrowedWeaponPopup>();
    engine::TypeRegistry::Add<DailyModeResultsScreen>();
    engine::TypeRegistry::Add<DailyModeScreen>();
    engine::TypeRegistry::Add<FinalPlacementLeaderboardScoreUI>();
}
