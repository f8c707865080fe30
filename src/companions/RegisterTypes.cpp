/*
 * Adds the companion components to the engine's type registry in one call, then has the squad
 * abilities add theirs. The order goes by name and not by inheritance, so a new type takes its
 * alphabetical place and needs its header included above.
 */
#include "companions/RegisterTypes.h"

#include "companions/ClampedRotatorNode.h"
#include "companions/CompanionAnimationEvents.h"
#include "companions/CompanionBeamAudio.h"
#include "companions/CompanionDropBackZone.h"
#include "companions/CompanionForwardCollisionHandler.h"
#include "companions/CompanionWading.h"
#include "companions/CompanionWeaponBehaviour.h"
#include "companions/FadesBeforeEyes.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "companions/behaviour/FreeRoamingCompanionBehaviour.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "companions/behaviour/SquadLeaderToFollowCompanionBehaviour.h"
#include "companions/behaviour/SupportCompanionFollowLeaderBehaviour.h"

void RegisterCompanionTypes()
{
    // One type a line, sorted.
    engine::TypeRegistry::Add<ClampedRotatorNode>();
    engine::TypeRegistry::Add<CompanionAnimationEvents>();
    engine::TypeRegistry::Add<CompanionBeamAudio>();
    engine::TypeRegistry::Add<CompanionBehaviour>();
    engine::TypeRegistry::Add<CompanionDropBackZone>();
    // Shares a header with another type, as some others below do, so there are fewer includes than
    // lines here.
    engine::TypeRegistry::Add<CompanionDropBackZoneDespawnCondition>();
    engine::TypeRegistry::Add<CompanionForwardCollisionHandler>();
    engine::TypeRegistry::Add<CompanionWading>();
    engine::TypeRegistry::Add<CompanionWeaponBehaviour>();
    engine::TypeRegistry::Add<DisableCompanionDuringAnimation>();
    engine::TypeRegistry::Add<FadesBeforeEyes>();
    engine::TypeRegistry::Add<FreeRoamingCompanionBehaviour>();
    engine::TypeRegistry::Add<HumanCompanionBehaviour>();
    engine::TypeRegistry::Add<SquadLeaderCompanionBehaviour>();
    engine::TypeRegistry::Add<SquadLeaderToFollowCompanionBehaviour>();
    engine::TypeRegistry::Add<SupportCompanionBehaviour>();
    engine::TypeRegistry::Add<SupportCompanionFollowLeaderBehaviour>();
    // Squad abilities have a function of their own; calling it here means that whoever registers
    // the companions gets them too.
    RegisterSquadAbilityTypes();
}
