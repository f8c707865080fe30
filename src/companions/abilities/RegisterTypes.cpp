/*
 * Enters the ability data types, and the sign that companions wear, in the type registry.
 */
#include "companions/RegisterTypes.h"
#include "companions/abilities/AbilitySign.h"
#include "companions/abilities/SquadAbilityAdjustCompanionStats.h"
#include "companions/abilities/SquadAbilityAdjustZombieSpawns.h"
#include "companions/abilities/SquadAbilityCharge.h"
#include "companions/abilities/SquadAbilityConcentrateFire.h"
#include "companions/abilities/SquadAbilityConcentrateFireOnBoss.h"
#include "companions/abilities/SquadAbilityDecoy.h"
#include "companions/abilities/SquadAbilityFindItems.h"
#include "companions/abilities/SquadAbilityFireSupport.h"
#include "companions/abilities/SquadAbilityGrenadeAttack.h"
#include "companions/abilities/SquadAbilityHaywire.h"
#include "companions/abilities/SquadAbilitySummonAllies.h"

// The abilities themselves are not listed: content holds their data, and its Create makes the
// ability for a run. A new kind of ability therefore needs a line here for its data class, not for
// the class that does the work.
void RegisterSquadAbilityTypes()
{
    // One type a line, sorted.
    engine::TypeRegistry::Add<AbilitySign>();
    engine::TypeRegistry::Add<SquadAbilityAdjustCompanionStatsData>();
    engine::TypeRegistry::Add<SquadAbilityAdjustZombieSpawnsData>();
    // Has an entry of its own though it adds no fields to its base, because its Create makes a
    // different ability.
    engine::TypeRegistry::Add<SquadAbilityAdjustZombieSpawnsVariantData>();
    engine::TypeRegistry::Add<SquadAbilityDataCharge>();
    engine::TypeRegistry::Add<SquadAbilityDataConcentrateFire>();
    engine::TypeRegistry::Add<SquadAbilityDataConcentrateFireOnBoss>();
    engine::TypeRegistry::Add<SquadAbilityDataDecoy>();
    engine::TypeRegistry::Add<SquadAbilityDataFindItems>();
    engine::TypeRegistry::Add<SquadAbilityDataFireSupport>();
    engine::TypeRegistry::Add<SquadAbilityDataGrenadeAttack>();
    engine::TypeRegistry::Add<SquadAbilityDataHaywire>();
    engine::TypeRegistry::Add<SquadAbilityDataSummonAllies>();
}
