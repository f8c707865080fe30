/*
 * Hands the component classes of live events to the engine's type registry, with one call for each
 * class. A new component needs its include and its own line here; both lists are in alphabetical
 * order within their folders.
 */
#include "liveops/RegisterTypes.h"

#include "liveops/challenges/ChallengeManager.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/daily/DailyModeManager.h"
#include "liveops/daily/GravestoneBonus.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SideStoryEventLoader.h"
#include "liveops/events/SurvivalEventManager.h"

void RegisterLiveOpsTypes()
{
    engine::TypeRegistry::Add<ChallengeManager>();
    engine::TypeRegistry::Add<CompetitiveEndgameModeManager>();
    engine::TypeRegistry::Add<DailyModeManager>();
    engine::TypeRegistry::Add<EventTrackUnlock>();
    engine::TypeRegistry::Add<GravestoneBonus>();
    engine::TypeRegistry::Add<SideStoryEventLoader>();
    engine::TypeRegistry::Add<SurvivalEventManager>();
}
