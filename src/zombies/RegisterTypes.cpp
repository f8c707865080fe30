#include "zombies/RegisterTypes.h"

#include "zombies/GhostZombieBehaviour.h"
#include "zombies/TerrainSurfaceEffect.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"
#include "zombies/ZombieSkinDefinition.h"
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
    engine::TypeRegistry::Add<BloodBehaviour>();
    engine::TypeRegistry::Add<DisableGhostRenderers>();
    engine::TypeRegistry::Add<GhostZombieBehaviour>();
    engine::TypeRegistry::Add<GibletBehaviour>();
    engine::TypeRegistry::Add<GibletManager>();
    engine::TypeRegistry::Add<PeriodicEnvironmentEffect>();
    engine::TypeRegistry::Add<StaticZombiePrefabList>();
    engine::TypeRegistry::Add<TerrainSurfaceEffect>();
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
