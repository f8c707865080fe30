/*
 * Turns weapon hits, explosions, companions' kills and run-overs into damage, deaths, cuts and
 * giblets. A weapon hit passes the guards, then the armour sum, then ApplyDamage, whose answer
 * decides between KillZombie and a mere Bleed. KillZombie and RunOverZombie both start with
 * BeginKill, which moves the zombie to the dead list and settles whether a limb comes off.
 * DamageInfo goes through these steps by reference and carries the outcome back to the caller.
 * Init has to run before the first hit because it fetches the managers; the dismemberment copy and
 * the gib manager may stay empty, and then nothing is cut or gibbed.
 */
#include "zombies/ZombieDamage.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "content/weapons/AmmoType.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "player/dying/PlayerLastChance.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/damage/ImpactForce.h"
#include "zombies/ZombieManager.h"
#include "zombies/effects/ZombieEnvironmentEffect.h"
#include "zombies/gore/GibletManager.h"
#include "zombies/gore/ZombieDismemberment.h"

using engine::SceneObject;
using engine::Vector3;

void ZombieDamage::Describe(engine::TypeBuilder<ZombieDamage>& type)
{
    // These are the settings. The managers, the level's own dismemberment copy and the gib manager
    // are not listed, as Init and its two loads fill them at run time.
    type.Field("m_armourDamageMultiplier", &ZombieDamage::m_armourDamageMultiplier)
        .Field("m_helmetDamageMultiplier", &ZombieDamage::m_helmetDamageMultiplier)
        .Field("m_defaultDamage", &ZombieDamage::m_defaultDamage)
        .Field("m_bundledDismembermentInfoReference", &ZombieDamage::m_bundledDismembermentInfoReference)
        .Field("m_zombieDeathWaterEffect", &ZombieDamage::m_zombieDeathWaterEffect);
}

void ZombieDamage::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->ZombieDamage = this;
}

void ZombieDamage::OnDestroy()
{
    // The copy is cleaned up and destroyed before the bundle it was cloned from is unloaded. It is
    // empty where the level loaded no dismemberment.
    if (m_dismembermentInfo)
    {
        m_dismembermentInfo->Cleanup();
        engine::Assets::Destroy(m_dismembermentInfo.get());
    }
    m_bundledDismembermentInfoReference.Unload();
}

engine::Routine ZombieDamage::Init(const LevelDefinitionHeader* levelDefinitionHeader)
{
    // Both managers are fetched before the early return below, since levels with other foes still
    // need them for props and deaths. The game context must exist by now. A null header counts as
    // a level with zombies.
    const auto game = GameContext::Instance();
    m_zombieManager = game->ZombieManager;
    m_worldManager = game->WorldManager;
    if (levelDefinitionHeader && levelDefinitionHeader->m_proxyZombiesType != ProxyZombiesType::Zombies)
        co_return;
    co_await LoadDismemberment();
    co_await LoadGibManager();
}

engine::Routine ZombieDamage::LoadDismemberment()
{
    if (!m_bundledDismembermentInfoReference.IsValid())
        co_return;
    co_await m_bundledDismembermentInfoReference.LoadAsync();
    // Init and Cleanup work on a clone, so the shared asset in the bundle stays as it was loaded.
    // If nothing was loaded the member stays empty, and Bleed answers false from then on.
    if (const ZombieDismembermentInfo* shared = m_bundledDismembermentInfoReference.LoadedAsset())
    {
        m_dismembermentInfo = engine::Assets::Clone(*shared);
        m_dismembermentInfo->Init(*GetObject());
    }
}

engine::Routine ZombieDamage::LoadGibManager()
{
    auto resource =
        BundledObject::CreateFromPath<BundledObjectOf<GibletManager>>("level_zombies:Prefabs/GibletManager");
    co_await resource.LoadAsync();
    // The prefab serves just to make an instance, so the resource is unloaded as soon as that
    // stands. Without a prefab m_gibManager stays empty and GibZombie answers false.
    if (const GibletManager* prefab = resource.LoadedAsset())
    {
        m_gibManager = engine::Instantiate(*prefab);
        m_gibManager->Init();
    }
    resource.Unload();
}

// Hits

void ZombieDamage::WeaponDamageZombie(SceneObject& target, DamageInfo& info, DeathEffect effectOnDeath)
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie)
    {
        m_worldManager->DamageProp(target, info.damageAmount, false, info.companion.get(), info.weapon.get());
        return;
    }
    // A stab, an arrow or a burn may come after the grab, and only the struggle decides about that zombie; or when the
    // zombie was left behind, and waits to come as another.
    const auto game = GameContext::Instance();
    const PlayerLastChance* struggle = game ? game->PlayerLastChance.get() : nullptr;
    if (!zombie->CanInteractWith() || !target.ActiveInHierarchy() ||
        (struggle && struggle->ZombieAttackerGameobject() == &target))
        return;
    // Ignoring armour also skips the ammunition's own multiplier, because that is applied inside
    // the armour sum.
    const float damage = info.ignoreArmour ? info.damageAmount : GetZombieDamageAccountingForArmour(*zombie, info);
    // This has to precede ApplyDamage, which is handed the knockback.
    if (info.dismemberType != DismemberType::None)
        info.knockbackInfo.CanPinToProp = false; // not in pieces
    // The result is stored in info before anything bleeds, because Bleed reads info.fatal to
    // choose its cut.
    info.fatal =
        zombie->ApplyDamage(damage, info.knockbackInfo, info.delayedExplosionDamage, &info.delayedExplosionKnockback);
    if (info.fatal)
    {
        // On the way through BeginKill, info.dismemberType is set back to None if no cut is made.
        // The branch for survivors below does the same, so the caller can read there what came of
        // the limb.
        KillZombie(target, info, -1, effectOnDeath);
        if (info.companion)
            OnZombieKilledByCompanion.Raise(target, *info.companion);
    }
    else if (!Bleed(*zombie, info))
        info.dismemberType = DismemberType::None;
    // Critical hits are reported whether or not the zombie survived them.
    if (info.isCriticalHit)
        m_zombieManager->CriticalHit();
}

void ZombieDamage::ExplosionDamageZombie(SceneObject& target, float damageAmount, WeaponBehaviour* weaponDamageSource)
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie)
    {
        m_worldManager->DamageProp(target, damageAmount, true, nullptr, weaponDamageSource);
        return;
    }
    if (!zombie->CanInteractWith())
        return;
    // Explosions take the full amount, with no armour sum, and push with the default knockback. A
    // death here uses a fresh copy of the default damage, and a survivor is offered to Bleed
    // without a limb named.
    if (zombie->ApplyDamage(damageAmount, m_defaultDamage.knockbackInfo))
        KillZombie(target);
    else
        Bleed(*zombie, false, DismemberType::None);
}

float ZombieDamage::GetZombieDamageAccountingForArmour(const ZombieBehaviour& zombie, const DamageInfo& info) const
{
    // The multipliers for helmet and armour do not add up: at the defaults, 100 points on a zombie
    // with both give 25 for a critical hit (0.25) and 50 for another (0.5). A helmet alone leaves
    // a hit that is not critical at 100. The ammunition's multiplier comes first, and applies to
    // either kind of protection.
    float damage = info.damageAmount;
    if (info.ammo && (zombie.IsHelmeted() || zombie.IsArmoured()))
        damage *= info.ammo->ArmouredDamageMultiplier();
    // Piercing skips the helmet and armour multipliers, but keeps the ammunition's factor from
    // above. The type is read from the weapon's ammunition, the factor from info.ammo.
    if (info.weapon && info.weapon->Ammo && info.weapon->Ammo->AmmoHasType(AmmoType::PIERCING))
        return damage;
    if (info.isCriticalHit && zombie.IsHelmeted())
        return damage * m_helmetDamageMultiplier;
    return zombie.IsArmoured() ? damage * m_armourDamageMultiplier : damage;
}

// Deaths

void ZombieDamage::KillZombie(SceneObject& target, DamageInfo& info, int animIndex, DeathEffect effectOnDeath)
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie)
        return;
    // BeginKill must come before Die, since it may clear info.dismemberType and Die is told the
    // final value. There is no check here that the zombie can be touched; callers make it.
    BeginKill(target, info);
    zombie->Die({.animation = info.deathAnimation,
                 .isCriticalHit = info.isCriticalHit,
                 .dismemberType = info.dismemberType,
                 .companion = info.companion,
                 .animIndex = animIndex,
                 .effect = effectOnDeath});
    m_zombieManager->RegisterZombieKilled(target);
    if (m_zombieDeathWaterEffect && zombie->Chest())
        m_zombieDeathWaterEffect->ProcessEffect(*zombie->Chest());
}

void ZombieDamage::KillZombie(SceneObject& target)
{
    DamageInfo info = m_defaultDamage;
    KillZombie(target, info, -1, DeathEffect::None);
}

void ZombieDamage::KillZombie(SceneObject& target, CompanionBehaviour& companion, int animIndex)
{
    // A copy is taken, because BeginKill writes to the info and the defaults must serve the next
    // death too. No events are raised here; BeginEatenByCompanion does that after the kill.
    DamageInfo info = m_defaultDamage;
    info.companion = &companion;
    KillZombie(target, info, animIndex, companion.HasWeapon() ? DeathEffect::None : DeathEffect::Companion);
}

void ZombieDamage::BeginKill(SceneObject& target, DamageInfo& info)
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie)
        return;
    m_zombieManager->MoveZombieToDeadList(target);
    const std::string_view tag =
        info.isCriticalHit ? Constants::TagLocatorTargetHead : Constants::TagLocatorBloodSplatter;
    // The tag depends on the hit: the head for a critical one, the blood splatter point otherwise.
    // If the zombie has no such point the kill still goes on, but the cut is skipped.
    if (!target.FindBelowByTag(tag))
    {
        engine::Log::Error("Locator: " + std::string(tag) + " not found on zombie: " + target.Name());
        return;
    }
    // An open wound excludes a cut, so Bleed is not even asked then.
    if (info.CreateOpenWound || !Bleed(*zombie, true, info.dismemberType))
        info.dismemberType = DismemberType::None;
}

void ZombieDamage::RunOverZombie(SceneObject& target, const Vector3& baseVelocity)
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie || !zombie->CanInteractWith())
        return;
    DamageInfo info = m_defaultDamage;
    // The same first half as in KillZombie, but RunOver takes the place of Die and gets the
    // vehicle's velocity.
    BeginKill(target, info);
    zombie->RunOver(baseVelocity);
    m_zombieManager->RegisterZombieKilled(target);
    OnZombieKilledByOthers.Raise(target);
}

// Cuts and pieces

bool ZombieDamage::Bleed(ZombieBehaviour& zombie, bool fatal, DismemberType type)
{
    // No cut is made where the level loaded no dismemberment, where there is none for this type,
    // or where the cut itself declines. Some may depend on whether the hit was fatal, so that flag
    // must be right.
    ZombieDismemberment* cut = m_dismembermentInfo ? m_dismembermentInfo->GetDismemberment(type) : nullptr;
    if (!cut || !cut->ShouldDismember(fatal))
        return false;
    cut->DismemeberZombie(zombie);
    return true;
}

bool ZombieDamage::Bleed(ZombieBehaviour& zombie, const DamageInfo& info)
{
    return !info.CreateOpenWound && Bleed(zombie, info.fatal, info.dismemberType);
}

bool ZombieDamage::GibZombie(ZombieBehaviour& zombie, const Vector3& direction, ImpactForce force,
                             float gibChanceOverride)
{
    // The blood splatter point is where the pieces start. Without it, or without a gib manager,
    // the zombie stays whole.
    SceneObject* middle = zombie.BloodSplatterLocator();
    return m_gibManager && middle && m_gibManager->SpawnGibs(*middle, direction, force, gibChanceOverride);
}

void ZombieDamage::ApplyExplosionEffect(SceneObject& target, const Vector3& direction, ImpactForce force,
                                        float gibChanceOverride, bool playAnim)
{
    if (auto* zombie = target.GetComponent<ZombieBehaviour>())
        zombie->Explode(force, GibZombie(*zombie, direction, force, gibChanceOverride), playAnim);
}

void ZombieDamage::ExplodeZombie(SceneObject& target, const Vector3& direction, ImpactForce force,
                                 float gibChanceOverride, bool playAnim)
{
    // Explode runs while the zombie is still among the living, and the list changes afterwards.
    // Neither damage nor RegisterZombieKilled is involved here.
    ApplyExplosionEffect(target, direction, force, gibChanceOverride, playAnim);
    m_zombieManager->MoveZombieToDeadList(target);
}

// Companions and savers

void ZombieDamage::BeginEatenByCompanion(ZombieBehaviour* zombie, CompanionBehaviour& companion, int animIndex)
{
    if (!zombie || !zombie->CanInteractWith())
        return;
    SceneObject& target = *zombie->GetObject();
    // The kill comes before the events, so listeners find the zombie already on the dead list.
    KillZombie(target, companion, animIndex);
    TriggerZombieKilledByCompanionEvents(target, companion);
}

void ZombieDamage::LastChanceZombieEatenByCompanion(SceneObject& zombie, CompanionBehaviour& companion)
{
    // Three events go out for such a death: eaten, killed by a companion, and killed by a life
    // saver. Whoever counts kills from more than one of them would count the same zombie again.
    TriggerZombieKilledByCompanionEvents(zombie, companion);
    OnZombieKilledByLifeSaverCompanion.Raise(zombie, companion);
}

void ZombieDamage::LastChanceZombieKilledByWeapon(SceneObject& zombie, WeaponBehaviour* weapon)
{
    OnZombieKilledByLastChanceWeapon.Raise(zombie, weapon);
}

void ZombieDamage::TriggerZombieKilledByCompanionEvents(SceneObject& zombie, CompanionBehaviour& companion)
{
    OnZombieEatenByCompanion.Raise(zombie, companion);
    OnZombieKilledByCompanion.Raise(zombie, companion);
}
