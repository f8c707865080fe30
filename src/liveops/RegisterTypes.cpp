#include "liveops/RegisterTypes.h"

#include "liveops/challenges/ChallengeManager.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SideStoryEventLoader.h"
#include "liveops/events/SurvivalEventManager.h"

void RegisterLiveOpsTypes()
{
    engine::TypeRegistry::Add<ChallengeManager>();
    engine::TypeRegistry::Add<EventTrackUnlock>();
    engine::TypeRegistry::Add<SideStoryEventLoader>();
    engine::TypeRegistry::Add<SurvivalEventManager>();
}
