/*
 * Adds the zombie, boss, gore, effect and spawning types to the engine's type registry, one call
 * for each. The function keeps no state of its own and adds types without any condition. A new
 * type needs its line here and a header above that declares it. DamageInfo and KnockBackInfo,
 * which are records and not components, are not in the list.
 */
#include "zombies/RegisterTypes.h"

#include "zombies/ClamberOver.h"
#include "zombies/ElbowRoom.h"
#include "zombies/GhostZombieBehaviour.h"
#include "zombies/TerrainSurfaceEffect.h"
#include "zombies/TrampledFence.h"
#include "zombies/Wading.h"
#include "zombies/WalkedAround.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"
#include "zombies/ZombieSkinDefinition.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossAbilityHandler.h"
#include "zombies/boss/BossAudio.h"
#include "zombies/boss/BossFightAudio.h"
#include "zombies/boss/BossFireStorm.h"
#include "zombies/boss/BossHealth.h"
#include "zombies/boss/BossStateManager.h"
#include "zombies/boss/BossSummonObjects.h"
#include "zombies/boss/BossSummonZombies.h"
#include "zombies/boss/BossTimeLimit.h"
#include "zombies/boss/RotationRandomizer.h"
#include "zombies/effects/BloodBehaviour.h"
#include "zombies/effects/ZombieEnvironmentEffect.h"
#include "zombies/effects/ZombieEnvironmentEffectPeriodic.h"
#include "zombies/effects/ZombieParticleEffectOverride.h"
#include "zombies/gore/GibletBehaviour.h"
#include "zombies/gore/GibletManager.h"
#include "zombies/gore/ZombieDismemberment.h"
#include "zombies/gore/ZombieWoundController.h"
#include "zombies/spawning/StaticZombiePrefabs.h"
#include "zombies/spawning/ZombieSpawnHose.h"
#include "zombies/spawning/ZombieSpawnVoid.h"
#include "zombies/spawning/ZombieSpawner.h"

void RegisterZombieTypes()
{
    // The list is alphabetical regardless of case, which is why ZombieSpawner stands before
    // ZombieSpawnHose. Keeping to that makes a missing or doubled entry easy to spot.
    engine::TypeRegistry::Add<BloodBehaviour>();
    engine::TypeRegistry::Add<Boss>();
    // Some types have no header of their own name above and come with another one, as this does,
    // and BossMovement, FireBall and ZombieSpawnZone further down.
    engine::TypeRegistry::Add<BossAbilityAnimate>();
    engine::TypeRegistry::Add<BossAbilityHandler>();
    engine::TypeRegistry::Add<BossAbilityPlayAudio>();
    engine::TypeRegistry::Add<BossAbilitySetDefinition>();
    engine::TypeRegistry::Add<BossAudio>();
    engine::TypeRegistry::Add<BossFightAudio>();
    engine::TypeRegistry::Add<BossFireStorm>();
    engine::TypeRegistry::Add<BossHealth>();
    engine::TypeRegistry::Add<BossMovement>();
    engine::TypeRegistry::Add<BossStateManager>();
    engine::TypeRegistry::Add<BossSummonObjects>();
    engine::TypeRegistry::Add<BossSummonZombies>();
    engine::TypeRegistry::Add<BossTimeLimit>();
    engine::TypeRegistry::Add<ClamberOver>();
    // Declared in GhostZombieBehaviour.h, so that include serves two entries.
    engine::TypeRegistry::Add<DisableGhostRenderers>();
    engine::TypeRegistry::Add<ElbowRoom>();
    engine::TypeRegistry::Add<FireBall>();
    // Stands before its base class ZombieBehaviour: the order follows the names, not the
    // inheritance.
    engine::TypeRegistry::Add<GhostZombieBehaviour>();
    engine::TypeRegistry::Add<GibletBehaviour>();
    engine::TypeRegistry::Add<GibletManager>();
    // Not to be confused with ZombieEnvironmentEffectPeriodic below, which is a separate type with
    // an entry of its own.
    engine::TypeRegistry::Add<PeriodicEnvironmentEffect>();
    engine::TypeRegistry::Add<RotationRandomizer>();
    engine::TypeRegistry::Add<StaticZombiePrefabList>();
    engine::TypeRegistry::Add<TerrainSurfaceEffect>();
    engine::TypeRegistry::Add<TrampledFence>();
    engine::TypeRegistry::Add<Wading>();
    engine::TypeRegistry::Add<WalkedAround>();
    engine::TypeRegistry::Add<ZombieAnimationManager>();
    engine::TypeRegistry::Add<ZombieBehaviour>();
    engine::TypeRegistry::Add<ZombieDamage>();
    engine::TypeRegistry::Add<ZombieDismembermentInfo>();
    engine::TypeRegistry::Add<ZombieEnvironmentEffect>();
    engine::TypeRegistry::Add<ZombieEnvironmentEffectPeriodic>();
    engine::TypeRegistry::Add<ZombieManager>();
    engine::TypeRegistry::Add<ZombieParticleEffectOverride>();
    engine::TypeRegistry::Add<ZombieSkinDefinition>();
    engine::TypeRegistry::Add<ZombieSpawner>();
    engine::TypeRegistry::Add<ZombieSpawnHose>();
    engine::TypeRegistry::Add<ZombieSpawnVoid>();
    engine::TypeRegistry::Add<ZombieSpawnZone>();
    engine::TypeRegistry::Add<ZombieWoundController>();
}
