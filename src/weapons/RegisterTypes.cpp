#include "weapons/RegisterTypes.h"

#include "weapons/BeamComponent.h"
#include "weapons/ConditionalComponentModifier.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponentContinuous.h"
#include "weapons/ammo/AmmoComponentInterruptableReload.h"
#include "weapons/ammo/AmmoDisplayComponent.h"
#include "weapons/ammo/AmmoPickup.h"
#include "weapons/ammo/AmmoRechargeComponent.h"
#include "weapons/ammo/AmmoRecoveryComponent.h"
#include "weapons/ammo/AmmoVisualOverrideComponent.h"
#include "weapons/ammo/SpecialRoundEveryReloadComponent.h"
#include "weapons/crates/WeaponCrate.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/crates/WeaponCrateSpawnVoid.h"
#include "weapons/crates/WeaponCrateSpawnZone.h"
#include "weapons/damage/BalancedDamageComponent.h"
#include "weapons/damage/CriticalHitComponent.h"
#include "weapons/damage/DOTDamageComponent.h"
#include "weapons/damage/DismemberComponent.h"
#include "weapons/damage/FocusingCriticalHitComponent.h"
#include "weapons/damage/KnockBackComponent.h"
#include "weapons/damage/PointBlankDamageComponent.h"
#include "weapons/damage/ProximityDismemberComponent.h"
#include "weapons/damage/ProximityGibbingComponent.h"
#include "weapons/damage/ZombieDeathAnimComponent.h"
#include "weapons/explosions/DetonationTimerOverrideComponent.h"
#include "weapons/explosions/Explosion.h"
#include "weapons/explosions/ExplosionRecycler.h"
#include "weapons/explosions/ExplosionTimerScale.h"
#include "weapons/explosions/GibbingByDistanceExplosion.h"
#include "weapons/firing/BurstComponent.h"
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
#include "weapons/flashes/AlternatingMuzzleFlashComponent.h"
#include "weapons/flashes/DualMuzzleFlashComponent.h"
#include "weapons/flashes/TracerComponent.h"
#include "weapons/impacts/AmmoImpactEffectComponent.h"
#include "weapons/impacts/BloodCameraEffectComponent.h"
#include "weapons/impacts/BloodImpactEffectComponent.h"
#include "weapons/impacts/LuckyBulletBloodCameraEffectComponent.h"
#include "weapons/impacts/MultiImpactEffectComponent.h"
#include "weapons/impacts/ShotImpactComponent.h"
#include "weapons/impacts/WeaponKillEffectComponent.h"
#include "weapons/models/AnimationEventRegistor.h"
#include "weapons/models/CommonWeaponObjectsLocator.h"
#include "weapons/models/EnableNodeBasedOnMode.h"
#include "weapons/models/WeaponAnimations.h"
#include "weapons/models/WeaponBuildAnimEvents.h"
#include "weapons/models/WeaponLookat.h"
#include "weapons/models/WeaponModelReplacer.h"
#include "weapons/models/WeaponStateBehaviours.h"
#include "weapons/projectiles/AnimDrivenProjectileComponent.h"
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
#include "weapons/sound/DualModeAudioComponent.h"
#include "weapons/targeting/BoxTargeterComponent.h"
#include "weapons/targeting/ConeTargeterComponent.h"
#include "weapons/targeting/DebugTrapezoidDisplay.h"
#include "weapons/targeting/LockTargetComponent.h"
#include "weapons/targeting/MultiTrapezoidAiming.h"
#include "weapons/targeting/PenetratingShotComponent.h"
#include "weapons/targeting/SplashComponent.h"
#include "weapons/targeting/SpreadComponent.h"

using engine::TypeRegistry;

void RegisterWeaponTypes()
{
    TypeRegistry::Add<Ammo, AmmoPickup, AnimationEventRegistor, ConditionalComponentModifier, EnableNodeBasedOnMode,
                      WeaponAnimations, WeaponLookat>();
    TypeRegistry::Add<WeaponCrate, WeaponCrateManager, WeaponCrateSpawnVoid, WeaponCrateSpawnZone,
                      WeaponModelReplacer>();
    TypeRegistry::Add<BloodCameraEffectComponent, BloodImpactEffectComponent, Explosion, GrenadeAttack>();
    TypeRegistry::Add<AnimDrivenProjectileComponent, ClusterBombProjectileComponent,
                      CollisionDetonateProjectileComponent, DrunkenFlyingProjectileComponent,
                      ExpiringProjectileComponent, ExplosiveProjectileComponent, FaceForwardProjectileComponent,
                      FlightAudioProjectileComponent, GrenadeAnimator, IndependentTargetedProjectileComponent,
                      NotifyOwnerProjectileComponent, PenetratingProjectileComponent, PhysicsDrivenProjectileComponent,
                      ProjectileBehaviour, RicochetingProjectileComponent, TargetedProjectileComponent,
                      TimerDetonateProjectileComponent, TopOfArcDetonateComponent, TrailProjectileComponent>();
    TypeRegistry::Add<DetonationTimerOverrideComponent, ExplosionRecycler, ExplosionTimerScale,
                      GibbingByDistanceExplosion, WeaponProjectileComponent>();
    TypeRegistry::Add<AmmoComponentContinuous, AmmoComponentDiscrete, AmmoComponentInterruptableReload,
                      AmmoDisplayComponent, AmmoRechargeComponent, AmmoRecoveryComponent,
                      AmmoVisualOverrideComponent>();
    TypeRegistry::Add<BoxTargeterComponent, ConeTargeterComponent, LockTargetComponent, MultiTrapezoidAiming,
                      PenetratingShotComponent, SplashComponent, SpreadComponent>();
    TypeRegistry::Add<BalancedDamageComponent, CriticalHitComponent, DamageTargetComponent, DismemberComponent,
                      DOTDamageComponent, FocusingCriticalHitComponent, KnockBackComponent, PointBlankDamageComponent,
                      ProximityDismemberComponent, ZombieDeathAnimComponent>();
    TypeRegistry::Add<BurstComponent, DelayShotComponent, IntervalTriggerComponent, PreventAllFiringComponent,
                      PreventReloadOnEquipComponent, PumpBetweenShotsComponent, QuickLastShotComponenent,
                      QuickSwapReloadComponent, SingleShotComponent, ToggleFireComponent>();
    TypeRegistry::Add<BeamComponent, DebugTrapezoidDisplay, OverheatingComponent, ProximityGibbingComponent,
                      TracerComponent, WeaponBuildAnimEvents, WindUpComponent>();
    TypeRegistry::Add<AlternatingMuzzleFlashComponent, DualMuzzleFlashComponent, DualMuzzleFlashDataSwapComponent,
                      MuzzleFlashComponent>();
    TypeRegistry::Add<CommonWeaponObjectsLocator, SpecialRoundEveryReloadComponent>();
    TypeRegistry::Add<AmmoImpactEffectComponent, CompanionBloodImpactEffectComponent, ImpactEffectComponent,
                      LuckyBulletBloodCameraEffectComponent, MultiImpactEffectComponent, ShotImpactComponent,
                      WeaponKillEffectComponent>();
    TypeRegistry::Add<AudioComponent, DualModeAudioComponent>();
    TypeRegistry::Add<AnimatorStateLock, AnimParameterToggle, IndividualBulletReloadBehaviour>();
}
