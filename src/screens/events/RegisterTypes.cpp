#include "screens/RegisterTypes.h"

#include "screens/events/DailyModeScreen.h"
#include "screens/events/EventSelectScreen.h"
#include "screens/events/EventStageSelect.h"
#include "screens/events/LeaderboardNewBestReveal.h"
#include "screens/events/SideStoriesSelectScreen.h"
#include "screens/events/TierReveal.h"

void RegisterEventScreenTypes()
{
    engine::TypeRegistry::Add<DailyModeScreen>();
    engine::TypeRegistry::Add<EventSelectScreen>();
    engine::TypeRegistry::Add<EventStageSelect>();
    engine::TypeRegistry::Add<LeaderboardNewBestReveal>();
    engine::TypeRegistry::Add<LeaderboardNewBestRevealAudio>();
    engine::TypeRegistry::Add<SideStoriesSelectScreen>();
    engine::TypeRegistry::Add<TierReveal>();
}
