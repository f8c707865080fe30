#include "zombies/RegisterTypes.h"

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
    engine::TypeRegistry::Add<ZombieSpawnHose, ZombieSpawnVoid, ZombieSpawnZone>();
    engine::TypeRegistry::Add<BloodBehaviour, PeriodicEnvironmentEffect, ZombieEnvironmentEffect,
                              ZombieEnvironmentEffectPeriodic, ZombieParticleEffectOverride>();
    engine::TypeRegistry::Add<GibletBehaviour, GibletManager, ZombieDismembermentInfo, ZombieWoundController>();
    engine::TypeRegistry::Add<ZombieAnimationManager, ZombieBehaviour, ZombieDamage, ZombieManager, ZombieSpawner>();
    engine::TypeRegistry::Add<TerrainSurfaceEffect>();
    engine::TypeRegistry::Add<StaticZombiePrefabList, ZombieSkinDefinition>();
}
