#include "zombies/RegisterTypes.h"

#include "zombies/StaticZombiePrefabs.h"
#include "zombies/TerrainSurfaceEffect.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"
#include "zombies/ZombieSkinDefinition.h"
#include "zombies/ZombieSpawnHose.h"
#include "zombies/ZombieSpawnVoid.h"
#include "zombies/ZombieSpawner.h"
#include "zombies/effects/BloodBehaviour.h"
#include "zombies/effects/ZombieEnvironmentEffect.h"
#include "zombies/effects/ZombieEnvironmentEffectPeriodic.h"
#include "zombies/effects/ZombieParticleEffectOverride.h"
#include "zombies/gore/GibletBehaviour.h"
#include "zombies/gore/GibletManager.h"
#include "zombies/gore/ZombieDismemberment.h"
#include "zombies/gore/ZombieWoundController.h"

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
