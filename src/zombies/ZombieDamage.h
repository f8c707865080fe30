#pragma once

#include "content/bundles/BundledObject.h"
#include "content/challenges/ChallengeDefinition.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieBehaviour.h"

#include <vector>

class GibletManager;
class LevelDefinitionHeader;
class WorldManager;
class ZombieDismembermentInfo;
class ZombieEnvironmentEffect;
class ZombieManager;

/// Where a hit becomes damage, and damage a death. Whoever hurts a zombie comes here; what is hit and is no zombie is
/// passed on to the world as a prop.
class ZombieDamage : public engine::Component
{
    ENGINE_TYPE(ZombieDamage, engine::Component)

public:
    using SceneObject = engine::SceneObject;
    using DamageInfo = ::DamageInfo;
    using KnockBackInfo = ::KnockBackInfo;
    using DeathEffect = ZombieBehaviour::DeathEffect;
    using DamageSource = ChallengeDefinition::ChallengeDamageSource;

    /// Raised by those who blow zombies apart, after all of them: the dead, by what, and the weapon if it was one.
    engine::Event<const std::vector<engine::Ref<SceneObject>>&, DamageSource, WeaponBehaviour*> OnZombiesExploded;
    engine::Event<SceneObject&, CompanionBehaviour&> OnZombieEatenByCompanion;
    engine::Event<SceneObject&, CompanionBehaviour&> OnZombieKilledByCompanion;
    // Whoever held the player was killed by a weapon or a companion that saves lives.
    engine::Event<SceneObject&, WeaponBehaviour*> OnZombieKilledByLastChanceWeapon;
    engine::Event<SceneObject&, CompanionBehaviour&> OnZombieKilledByLifeSaverCompanion;
    /// By none of them: the player's vehicle, or somebody beside the road.
    engine::Event<SceneObject&> OnZombieKilledByOthers;

    /// The part of the level's load that is ours. Only zombies bleed: levels with other foes get no cuts and no pieces.
    engine::Routine Init(const LevelDefinitionHeader* levelDefinitionHeader);

    // Hits. Zombies that cannot be touched now take none.

    /// The outcome comes back in `info`.
    void WeaponDamageZombie(SceneObject& target, DamageInfo& info, DeathEffect effectOnDeath = DeathEffect::None);
    void ExplosionDamageZombie(SceneObject& target, float damageAmount, WeaponBehaviour* weaponDamageSource);
    float GetZombieDamageAccountingForArmour(const ZombieBehaviour& zombie, const DamageInfo& info) const;

    // Deaths

    void KillZombie(SceneObject& target, DamageInfo& info, int animIndex, DeathEffect effectOnDeath);
    void KillZombie(SceneObject& target);
    void KillZombie(SceneObject& target, CompanionBehaviour& companion, int animIndex);
    /// The first half of every death: off the list of the living, and perhaps in pieces.
    void BeginKill(SceneObject& target, DamageInfo& info);
    void RunOverZombie(SceneObject& target, const engine::Vector3& baseVelocity);
    void BeginEatenByCompanion(ZombieBehaviour* zombie, CompanionBehaviour& companion, int animIndex);

    // Cuts. They tell whether the hit makes one, be there a limb left to lose or not.

    bool Bleed(ZombieBehaviour& zombie, bool fatal, DismemberType type);
    /// None where the hit opens a wound instead.
    bool Bleed(ZombieBehaviour& zombie, const DamageInfo& info);

    // Explosions. A chance of −1 is the usual one for the force.

    /// Ends a zombie that the explosion killed.
    void ExplodeZombie(SceneObject& target, const engine::Vector3& direction, ImpactForce force,
                       float gibChanceOverride = -1.0f, bool playAnim = true);
    /// The same, but the zombie stays on the list of the living.
    void ApplyExplosionEffect(SceneObject& target, const engine::Vector3& direction, ImpactForce force,
                              float gibChanceOverride, bool playAnim);
    /// Tells whether it went to pieces.
    bool GibZombie(ZombieBehaviour& zombie, const engine::Vector3& direction, ImpactForce force,
                   float gibChanceOverride);

    // Told by those who killed the zombie themselves.

    void LastChanceZombieEatenByCompanion(SceneObject& zombie, CompanionBehaviour& companion);
    void LastChanceZombieKilledByWeapon(SceneObject& zombie, WeaponBehaviour* weapon);
    void TriggerZombieKilledByCompanionEvents(SceneObject& zombie, CompanionBehaviour& companion);

    float ArmourDamageMultiplier() const { return m_armourDamageMultiplier; }
    float HelmetDamageMultiplier() const { return m_helmetDamageMultiplier; }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    engine::Routine LoadDismemberment();
    engine::Routine LoadGibManager();

    float m_armourDamageMultiplier = 0.5f;
    float m_helmetDamageMultiplier = 0.25f; // of critical hits
    DamageInfo m_defaultDamage;             // of deaths without a weapon
    BundledObjectOf<ZombieDismembermentInfo> m_bundledDismembermentInfoReference;
    engine::Ref<ZombieEnvironmentEffect> m_zombieDeathWaterEffect;

    engine::Ref<ZombieManager> m_zombieManager;
    engine::Ref<WorldManager> m_worldManager;
    engine::Ref<ZombieDismembermentInfo> m_dismembermentInfo; // this level's own copy
    engine::Ref<GibletManager> m_gibManager;
};
