/*
 * Adds the firing components to the engine's type registry in a single call. The settings records
 * they read are not added here. A component added to this list needs its header above as well.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/firing/AlwaysFireComponent.h"
#include "weapons/firing/BurstComponent.h"
#include "weapons/firing/CompanionBurstComponent.h"
#include "weapons/firing/DelayShotComponent.h"
#include "weapons/firing/IntervalTriggerComponent.h"
#include "weapons/firing/OverheatingComponent.h"
#include "weapons/firing/PreventAllFiringComponent.h"
#include "weapons/firing/PreventReloadOnEquipComponent.h"
#include "weapons/firing/PumpBetweenShotsComponent.h"
#include "weapons/firing/QuickLastShotComponenent.h"
#include "weapons/firing/QuickSwapReloadComponent.h"
#include "weapons/firing/SingleShotComponent.h"
#include "weapons/firing/ToggleFireComponent.h"
#include "weapons/firing/WindUpComponent.h"

void RegisterWeaponFiringTypes()
{
    // The list is alphabetical, like the includes, so a missing class is easy to spot. It covers
    // the six classes that the records in FiringData.h return from GetComponentType; the other
    // components have no record there.
    engine::TypeRegistry::Add<AlwaysFireComponent>();
    engine::TypeRegistry::Add<BurstComponent>();
    engine::TypeRegistry::Add<CompanionBurstComponent>();
    engine::TypeRegistry::Add<DelayShotComponent>();
    engine::TypeRegistry::Add<IntervalTriggerComponent>();
    engine::TypeRegistry::Add<OverheatingComponent>();
    engine::TypeRegistry::Add<PreventAllFiringComponent>();
    engine::TypeRegistry::Add<PreventReloadOnEquipComponent>();
    engine::TypeRegistry::Add<PumpBetweenShotsComponent>();
    engine::TypeRegistry::Add<QuickLastShotComponenent>();
    engine::TypeRegistry::Add<QuickSwapReloadComponent>();
    engine::TypeRegistry::Add<SingleShotComponent>();
    engine::TypeRegistry::Add<ToggleFireComponent>();
    engine::TypeRegistry::Add<WindUpComponent>();
}
