/*
 * Makes the component types of the daily screens, debug views included, known to the engine's type
 * registry. One function adds them one after another, each by its C++ type, which is why their
 * headers are all needed here. A new component needs its own line in this list.
 */
#include "screens/RegisterTypes.h"

#include "screens/daily/DailyCarnagePercentileUI.h"
#include "screens/daily/DailyEndedPopup.h"
#include "screens/daily/DailyKillCounter.h"
#include "screens/daily/DailyLeaderboardPopup.h"
#include "screens/daily/DailyModeBorrowedWeaponPopup.h"
#include "screens/daily/DailyModeResultsScreen.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/daily/FinalPlacementLeaderboardScoreUI.h"
#include "screens/daily/WeeksRoadsPopup.h"
#include "screens/daily/debug/DebugCompanionSelectView.h"
#include "screens/daily/debug/DebugZQ1InRunMenu.h"
#include "screens/daily/debug/EndgameOtherOptionsDebug.h"
#include "screens/daily/debug/EndgameSelectDebug.h"

// Kept in alphabetical order, which makes a missing or doubled type easy to spot.
void RegisterDailyScreenTypes()
{
    engine::TypeRegistry::Add<DailyCarnagePercentileUI>();
    engine::TypeRegistry::Add<DailyEndedPopup>();
    engine::TypeRegistry::Add<DailyKillCounter>();
    engine::TypeRegistry::Add<DailyLeaderboardPopup>();
    engine::TypeRegistry::Add<DailyModeBorrowedWeaponPopup>();
    engine::TypeRegistry::Add<DailyModeResultsScreen>();
    engine::TypeRegistry::Add<DailyModeScreen>();
    engine::TypeRegistry::Add<DebugCompanionSelectView>();
    engine::TypeRegistry::Add<DebugZQ1InRunMenu>();
    // This type and EndgameWeaponSelectDebug have no header of their own name above; they come in
    // with one of the others.
    engine::TypeRegistry::Add<EndgameCompanionSelectDebug>();
    engine::TypeRegistry::Add<EndgameOtherOptionsDebug>();
    engine::TypeRegistry::Add<EndgameSelectDebug>();
    engine::TypeRegistry::Add<EndgameWeaponSelectDebug>();
    engine::TypeRegistry::Add<FinalPlacementLeaderboardScoreUI>();
    engine::TypeRegistry::Add<WeeksRoadsPopup>();
}
