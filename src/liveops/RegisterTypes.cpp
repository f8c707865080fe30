#include "liveops/RegisterTypes.h"

#include "liveops/SurvivalEventManager.h"

void RegisterLiveOpsTypes()
{
    engine::TypeRegistry::Add<SurvivalEventManager>();
}
