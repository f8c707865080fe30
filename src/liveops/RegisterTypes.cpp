#include "liveops/RegisterTypes.h"

#include "liveops/SurvivalEventManager.h"
#include "liveops/challenges/ChallengeManager.h"

void RegisterLiveOpsTypes()
{
    engine::TypeRegistry::Add<ChallengeManager>();
    engine::TypeRegistry::Add<SurvivalEventManager>();
}
