/*
 * Carries out an explosion: shows its effect, hurts zombies and props around it, throws the dead
 * and reports the outcome. One that is not recycled starts GoOff by itself, waits out its delay
 * and destroys its parent; a recycled one waits for ApplyExplosion to be called, and may be used
 * repeatedly. ApplyExplosion fixes the position first, because effect, search and push are all
 * measured from it. Targets is shared along the way: FindTargets fills it, ApplyDamage thins it
 * out and then passes it on.
 */
#include "weapons/explosions/Explosion.h"

#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SphereCollider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Raycasts.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerAnimation.h"
#include "presentation/sound/Audio.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/explosions/ExplosionGroupData.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>

using engine::ParticleSystem;
using engine::SceneObject;
using engine::Vector3;

void Explosion::ExplosionEffect::Describe(engine::TypeBuilder<ExplosionEffect>& type)
{
    type.Field("m_prefab", &ExplosionEffect::m_prefab).Field("m_duration", &ExplosionEffect::m_duration);
}

void Explosion::Describe(engine::TypeBuilder<Explosion>& type)
{
    type.Field("m_regularEffect", &Explosion::m_regularEffect)
        .Field("m_waterEffect", &Explosion::m_waterEffect)
        .Field("m_firePrefab", &Explosion::m_firePrefab)
        .Field("m_duration", &Explosion::m_duration)
        .Field("m_spawnOnGround", &Explosion::m_spawnOnGround)
        .Field("m_playerShakeTrigger", &Explosion::m_playerShakeTrigger)
        .Field("m_damage", &Explosion::m_damage)
        .Field("highImpactZone", &Explosion::highImpactZone)
        .Field("midImpactZone", &Explosion::midImpactZone)
        .Field("lowImpactZone", &Explosion::lowImpactZone)
        .Field("m_primaryTargetGibChanceOverride", &Explosion::m_primaryTargetGibChanceOverride)
        .Field("m_otherTargetGibChanceOverride", &Explosion::m_otherTargetGibChanceOverride)
        .Field("m_explosionDelay", &Explosion::m_explosionDelay)
        .Field("m_radiusOverride", &Explosion::m_radiusOverride)
        .Field("m_particleSizeMultiplier", &Explosion::m_particleSizeMultiplier)
        .Field("m_explosionSource", &Explosion::m_explosionSource)
        .Field("m_recycled", &Explosion::m_recycled)
        .Field("m_effectCollisonLayerMask", &Explosion::m_effectCollisonLayerMask)
        .Field("m_audioEffectID", &Explosion::m_audioEffectID)
        .Field("m_playKnockbackAnimation", &Explosion::m_playKnockbackAnimation);
}

void Explosion::OnCreate()
{
    // The collider's radius is kept now, since ApplyDamage may later write an override into the
    // same collider.
    m_sphere = GetComponent<engine::SphereCollider>();
    if (m_sphere)
        m_baseRadius = m_sphere->Radius();
}

void Explosion::OnStart()
{
    // A recycled explosion must not go off on its own, nor destroy itself through GoOff.
    if (!m_recycled)
        StartRoutine(GoOff());
}

engine::Routine Explosion::GoOff()
{
    if (m_explosionDelay > 0.0f)
        co_await engine::Seconds(m_explosionDelay);
    if (GameContext::Instance()->WorldManager) // else the player left as the barrel was hit
        ApplyExplosion();
    // Takes the parent along with this object, so nothing that has to outlast the explosion may
    // hang below that parent.
    engine::Destroy(GetObject()->Parent());
}

void Explosion::SetFollowTarget(SceneObject* target)
{
    m_followTarget = target;
    // Null clears the target and raises no event.
    if (target)
        OnFollowTargetSet.Raise();
}

WeaponBehaviour* Explosion::WeaponDamageSource() const
{
    return m_weaponDamageSource.get();
}

void Explosion::SetWeaponDamageSource(WeaponBehaviour* weapon)
{
    m_weaponDamageSource = weapon;
}

float Explosion::Radius() const
{
    // Only exactly −1 means no override; an override of 0 is taken as a real radius of 0.
    return m_radiusOverride != -1.0f ? m_radiusOverride : m_baseRadius;
}

float Explosion::GetGibChanceForTarget(const SceneObject& target) const
{
    return PrimaryTarget == &target ? m_primaryTargetGibChanceOverride : m_otherTargetGibChanceOverride;
}

void Explosion::ApplyExplosion()
{
    // Cleared for recycled explosions, which would otherwise still hold the targets of the last
    // time.
    Targets.clear();
    HitAnyone = false;
    if (m_followTarget)
        Transform().SetPosition(m_followTarget->Transform().Position());
    CurrentEffect().ApplyEffect(EffectPosition(), m_particleSizeMultiplier, m_recycled);
    // With the player dead the explosion is still seen and heard, but it hurts nobody and shakes
    // nothing.
    if (GameContext::Instance()->PlayerDeath->IsAlive())
    {
        ApplyDamage();
        ShakePlayer();
    }
    Audio::PlaySoundEvent(m_audioEffectID);
}

void Explosion::ShakePlayer() const
{
    const auto& animation = GameContext::Instance()->PlayerAnimation;
    // An explosion that a weapon caused does not shake the player.
    if (!m_weaponDamageSource && !m_playerShakeTrigger.empty() && animation)
        animation->SetTriggers(engine::NameHash(m_playerShakeTrigger), true, -1.0f);
}

// What is seen

bool Explosion::ShouldSpawnWaterExplosion() const
{
    const auto& level = GameContext::Instance()->WorldManager->m_levelDefinition;
    // The cheap conditions come first, so the ground is examined only in levels that contain
    // water.
    return m_waterEffect.IsValid() && level && level->m_containsWater &&
           Utils::IsGroundUnderwater(Transform().Position());
}

Vector3 Explosion::EffectPosition() const
{
    constexpr float Reach = 10.0f; // metres
    const Vector3 middle = Transform().Position();
    if (!m_spawnOnGround || m_effectCollisonLayerMask == 0)
        return middle;
    // Looks straight down for ground. With none within 10 metres the effect stays in the middle,
    // in the air.
    const auto ground = engine::Physics::CastRay(middle, -Vector3::Up(), Reach, m_effectCollisonLayerMask);
    return ground ? ground->point : middle;
}

void Explosion::ExplosionEffect::ApplyEffect(const Vector3& position, float sizeMultiplier, bool recycle)
{
    // An effect kept from an earlier explosion is played again. The multiplier is not applied a
    // second time, since Keep has already scaled its particles and the sizes would grow with each
    // use.
    if (m_explosion)
    {
        Replay(position);
        return;
    }
    if (!IsValid())
        return;
    SceneObject* effect = engine::Instantiate(*m_prefab, position, engine::Quaternion::Identity());
    if (recycle)
        Keep(*effect, sizeMultiplier);
    else
        engine::Destroy(effect, m_duration);
}

void Explosion::ExplosionEffect::Keep(SceneObject& effect, float sizeMultiplier)
{
    constexpr float SameSize = 0.01f;
    m_explosion = &effect;
    const auto systems = effect.GetComponentsInChildren<ParticleSystem>();
    m_particles.assign(systems.begin(), systems.end());
    // A multiplier within 0.01 of 1 counts as no change, so 1.005 leaves the sizes as they are.
    if (std::abs(sizeMultiplier - 1.0f) <= SameSize)
        return;
    for (ParticleSystem* system : systems)
    {
        // Both ends of the range are scaled: 0.2 to 0.5 with a multiplier of 2 becomes 0.4 to 1.0.
        const engine::ParticleRange size = system->StartSize();
        system->SetStartSize({size.m_least * sizeMultiplier, size.m_most * sizeMultiplier});
    }
}

void Explosion::ExplosionEffect::Replay(const Vector3& position) const
{
    m_explosion->Transform().SetPosition(position);
    m_explosion->SetActive(true);
    // The list already holds the systems of the children, so each one is restarted alone; a wider
    // reach would restart the children several times over.
    for (const auto& system : m_particles)
    {
        system->Stop(ParticleSystem::Reach::Own); // so that it begins anew
        system->Clear(ParticleSystem::Reach::Own);
        system->Play(ParticleSystem::Reach::Own);
    }
}

// What it does

/// Quicker to test than the sphere, and kinder to the player.
engine::Bounds Explosion::EnclosingBox() const
{
    const Vector3 scale = Transform().WorldScale();
    // The largest scale by absolute value, so that a mirrored axis does not turn the size
    // negative. Radius 3 with a scale of (1, 2, −1) gives 3 × 2 = 6 along each axis.
    const float largest = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    return {Transform().TransformPoint(m_sphere ? m_sphere->Centre() : Vector3::Zero()),
            Vector3::One() * (Radius() * largest)};
}

void Explosion::FindTargets()
{
    const auto game = GameContext::Instance();
    const engine::Bounds box = EnclosingBox();
    // The zombie that the player is fighting off in the last chance is left out of the search,
    // though not if it is the primary target, which is added without this test.
    const auto& lastChance = game->PlayerLastChance;
    const SceneObject* struggling =
        lastChance && lastChance->IsShanking() ? lastChance->ZombieAttackerGameobject() : nullptr;
    // Only the position of a candidate is tested, so a body that merely reaches into the box is
    // not hit.
    const auto add = [&](const std::vector<GameObjectPoolReference>& candidates) {
        for (const GameObjectPoolReference& candidate : candidates)
            if (candidate.IsValid() && candidate.Instance() != struggling &&
                box.Contains(candidate.Instance()->Transform().Position()))
                Targets.emplace_back(candidate.Instance());
    };
    add(game->ZombieManager->Zombies());
    add(game->WorldManager->DestructibleProps());
    // Added even when it lies outside the box, and not twice when the search has found it already.
    if (PrimaryTarget && PrimaryTarget->ActiveInHierarchy()) // another explosion may have left nothing of it
        ListUtils::AddIfNotExist(Targets, PrimaryTarget);
    // Set before ApplyDamage removes the survivors, so it tells of anyone reached, not of anyone
    // killed.
    HitAnyone = !Targets.empty();
}

void Explosion::ApplyDamage()
{
    const auto game = GameContext::Instance();
    if (m_sphere)
        m_sphere->SetSphere(m_sphere->Centre(), Radius());
    FindTargets();
    // Runs backwards because targets are erased on the way: taking out index 2 leaves 0 and 1 in
    // their places.
    for (size_t i = Targets.size(); i-- > 0;)
    {
        const auto target = Targets[i];
        // The reference may be empty by now, as damage to one target can remove another.
        auto* zombie = target ? target->GetComponent<ZombieBehaviour>() : nullptr;
        if (!zombie)
        {
            if (target)
                game->ZombieDamage->ExplosionDamageZombie(*target, m_damage, m_weaponDamageSource.get());
            // Passes over the erase below, so props stay in the list that is reported.
            continue;
        }
        // Has to be read before ApplyDamage, after which a fresh kill could not be told from an
        // old one.
        const bool wasDead = zombie->IsDead(); // it flies all the same, but whatever killed it has told of it
        const bool dies = !wasDead && zombie->ApplyDamage(m_damage, {});
        if (wasDead || dies)
            KillZombie(*zombie);
        else if (PrimaryTarget == target)
            zombie->SetCanKillPlayer(true); // it was harmless only until the round in it had burst
        // Of the zombies only those killed by this explosion stay; survivors and the long dead
        // drop out.
        if (!dies)
            Targets.erase(Targets.begin() + static_cast<std::ptrdiff_t>(i));
    }
    // A group takes the result in place of the event, whatever DontRaiseEvents says.
    if (const auto group = ExplosionGroup)
        group->ReportResult(*this, Targets, DamageInfo);
    else if (!DontRaiseEvents)
        game->ZombieDamage->OnZombiesExploded.Raise(Targets, m_explosionSource, m_weaponDamageSource.get());
}

void Explosion::KillZombie(ZombieBehaviour& zombie)
{
    if (zombie.IsBlownAway()) // a second round in it would set it on its feet, and throw it back
        return;
    SceneObject& object = *zombie.GetObject();
    zombie.UntargetPlayer();
    // The weapon is told before the zombie is thrown.
    if (m_weaponDamageSource)
        m_weaponDamageSource->ZombieExplode(object);
    Vector3 away = object.Transform().Position() - Transform().Position();
    // Flattened, so that the zombie is turned and pushed level with the ground.
    away.y = 0.0f;
    GameContext::Instance()->ZombieDamage->ExplodeZombie(object, away, GetImpactForce(object),
                                                         GetGibChanceForTarget(object), m_playKnockbackAnimation);
    // A zombie exactly above, below or at the centre has no direction to face, so it keeps its
    // rotation.
    if (m_playKnockbackAnimation && away != Vector3::Zero())
        zombie.SetRotation(engine::Quaternion::LookRotation(away));
    if (m_firePrefab && zombie.Chest())
    {
        // Made a child of the chest so that it moves with the body, then handed to the zombie as a
        // prop.
        SceneObject* fire = engine::Instantiate(*m_firePrefab, zombie.Chest()->Transform().Position(),
                                                engine::Quaternion::Identity(), zombie.Chest());
        zombie.AddProp(*fire);
    }
}

ImpactForce Explosion::GetImpactForce(const SceneObject& target) const
{
    const float distance = (target.Transform().Position() - Transform().Position()).Length();
    const float radius = Radius();
    // The zones are shares of the radius, tested from the inside out, so they must rise from high
    // to low. With radius 10 and zones 0.3, 0.6 and 0.9, a distance of 5 is not below 3 but is
    // below 6 and gives LargeImpact. Exactly 9 already gives LowImpact, as does anything farther
    // out, such as a distant primary target.
    return distance < radius * highImpactZone  ? ImpactForce::LargestImpact
           : distance < radius * midImpactZone ? ImpactForce::LargeImpact
           : distance < radius * lowImpactZone ? ImpactForce::MediumImpact
                                               : ImpactForce::LowImpact;
}
