/*
 * Adds the projectile types to the engine's TypeRegistry, one explicit call for each. Most are
 * parts that a projectile combines; a few belong to the side that throws or fires them. The calls
 * are independent statements in alphabetical order, and a new type needs both its include above
 * and its line below.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/projectiles/AnimDrivenProjectileComponent.h"
#include "weapons/projectiles/AnimationDrivenProjectileComponent.h"
#include "weapons/projectiles/ClusterBombProjectileComponent.h"
#include "weapons/projectiles/CollisionDetonateProjectileComponent.h"
#include "weapons/projectiles/DrunkenFlyingProjectileComponent.h"
#include "weapons/projectiles/ExpiringProjectileComponent.h"
#include "weapons/projectiles/ExplosiveProjectileComponent.h"
#include "weapons/projectiles/FaceForwardProjectileComponent.h"
#include "weapons/projectiles/FlightAudioProjectileComponent.h"
#include "weapons/projectiles/GrenadeAnimator.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "weapons/projectiles/IndependentTargetedProjectileComponent.h"
#include "weapons/projectiles/NotifyOwnerProjectileComponent.h"
#include "weapons/projectiles/PenetratingProjectileComponent.h"
#include "weapons/projectiles/PhysicsDrivenProjectileComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "weapons/projectiles/RicochetingProjectileComponent.h"
#include "weapons/projectiles/TargetedProjectileComponent.h"
#include "weapons/projectiles/TimerDetonateProjectileComponent.h"
#include "weapons/projectiles/TopOfArcDetonateComponent.h"
#include "weapons/projectiles/TrailProjectileComponent.h"
#include "weapons/projectiles/WeaponProjectileComponent.h"

// Nothing here registers by itself through static objects, so the types are added only when this
// function is called. ProjectileComponent is left out: it is the base that the parts derive from,
// and its virtual methods do nothing or give defaults.
void RegisterWeaponProjectileTypes()
{
    // Two separate classes with similar names, here and in the next line; both need their own
    // entry.
    engine::TypeRegistry::Add<AnimDrivenProjectileComponent>();
    engine::TypeRegistry::Add<AnimationDrivenProjectileComponent>();
    engine::TypeRegistry::Add<ClusterBombProjectileComponent>();
    engine::TypeRegistry::Add<CollisionDetonateProjectileComponent>();
    engine::TypeRegistry::Add<DrunkenFlyingProjectileComponent>();
    engine::TypeRegistry::Add<ExpiringProjectileComponent>();
    engine::TypeRegistry::Add<ExplosiveProjectileComponent>();
    engine::TypeRegistry::Add<FaceForwardProjectileComponent>();
    engine::TypeRegistry::Add<FlightAudioProjectileComponent>();
    engine::TypeRegistry::Add<GrenadeAnimator>();
    engine::TypeRegistry::Add<GrenadeAttack>();
    engine::TypeRegistry::Add<IndependentTargetedProjectileComponent>();
    engine::TypeRegistry::Add<NotifyOwnerProjectileComponent>();
    engine::TypeRegistry::Add<PenetratingProjectileComponent>();
    engine::TypeRegistry::Add<PhysicsDrivenProjectileComponent>();
    // Not a ProjectileComponent but the object's hub, which collects those beside it when it is
    // created.
    engine::TypeRegistry::Add<ProjectileBehaviour>();
    engine::TypeRegistry::Add<RicochetingProjectileComponent>();
    engine::TypeRegistry::Add<TargetedProjectileComponent>();
    engine::TypeRegistry::Add<TimerDetonateProjectileComponent>();
    engine::TypeRegistry::Add<TopOfArcDetonateComponent>();
    engine::TypeRegistry::Add<TrailProjectileComponent>();
    // Sits with the weapon rather than the projectile: it owns the pool and starts the launches.
    engine::TypeRegistry::Add<WeaponProjectileComponent>();
}
