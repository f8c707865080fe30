/*
 * Shows a pooled effect on whoever is hit, and handles effects that contain an explosion in two
 * stages. OnSetAmmo builds the pool and notes whether its prefab explodes. TargetDamaged then
 * takes an explosion out of the pool and marks the damage, and PostZombieDamaged arms it with the
 * final figures and plays it. Plain effects skip the first stage and are spawned after the damage.
 */
#include "weapons/impacts/ImpactEffectComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/explosions/Explosion.h"
#include "weapons/explosions/ExplosionGroupData.h"
#include "zombies/ZombieBehaviour.h"

#include <utility>

using engine::SceneObject;

namespace
{

constexpr float ExplosionSeconds = 2.0f;

// Falls back to the target itself when it is no zombie or has no chest, so there is a place for
// the effect in every case.
SceneObject& EffectPlace(SceneObject& target)
{
    const auto* zombie = target.GetComponent<ZombieBehaviour>();
    return zombie && zombie->Chest() ? *zombie->Chest() : target;
}

// Inactive children count too, since the search runs on prefabs and on effects that haven't been
// played yet.
Explosion* ExplosionIn(const SceneObject& effect)
{
    return effect.GetComponentInChildren<Explosion>(engine::Inactive::Include);
}

} // namespace

void ImpactEffectComponent::Describe(engine::TypeBuilder<ImpactEffectComponent>& type)
{
    type.Field("m_damageInfoConditionData", &ImpactEffectComponent::m_damageInfoConditionData)
        .Field("m_impactEffectPool", &ImpactEffectComponent::m_impactEffectPool)
        .Field("m_appliedToExplodedZombies", &ImpactEffectComponent::m_appliedToExplodedZombies)
        .Field("m_attachmentType", &ImpactEffectComponent::m_attachmentType);
}

void ImpactEffectComponent::OnSetAmmo()
{
    SceneObject* prefab = GetImpactflashPrefab();
    if (!prefab)
        return;
    if (m_impactEffectPool.Initialised())
    {
        // The ammunition may change many times in a run; the same effects are made once.
        if (prefab == m_impactEffectPool.PoolPrefab())
            return;
        // The old effects go before the prefab is replaced, while the pool still belongs to them.
        m_impactEffectPool.Cleanup();
    }
    m_impactEffectPool.SetPoolPrefab(prefab);
    m_isExplosion = ExplosionIn(*prefab) != nullptr;
    if (m_isExplosion)
    {
        // An explosion stays where it went off instead of hanging on the target, whatever the data
        // says.
        m_attachmentType = ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY;
        m_impactEffectPool.SetEffectTime(ExplosionSeconds);
    }
    m_impactEffectPool.Initialise(nullptr);
}

void ImpactEffectComponent::TargetDamaged(SceneObject& target, DamageInfo& damageInfo)
{
    if (!m_isExplosion)
        return;
    m_targetLocator = &EffectPlace(target);
    m_explosionPooledEffect = m_impactEffectPool.AllocateEffect();
    // With no effect to be had the damage isn't marked as exploding, and PostZombieDamaged treats
    // the hit like one without an explosion.
    if (!m_explosionPooledEffect)
        return;
    // Needs no null check: m_isExplosion is set only if the prefab holds an Explosion, and the
    // pooled effect is made from it.
    ExplosionIn(*m_explosionPooledEffect)->SetFollowTarget(m_targetLocator.get());
    damageInfo.explodes = true;
}

void ImpactEffectComponent::Arm(Explosion& explosion, SceneObject& target, const DamageInfo& damageInfo) const
{
    explosion.PrimaryTarget = &target;
    // Damage held back for the blast is added to that of the hit: 30 and 20 make an explosion of
    // 50.
    explosion.SetDamage(damageInfo.damageAmount + damageInfo.delayedExplosionDamage);
    explosion.DamageInfo = damageInfo;
    explosion.SetWeaponDamageSource(m_weapon.get());
    ExplosionGroupData::GetInstance(explosion.ExplosionSource(), m_weapon.get())->AddExplosionInstance(explosion);
}

void ImpactEffectComponent::PostZombieDamaged(SceneObject& target, const DamageInfo& damageInfo)
{
    // Taken and cleared in one step, so that the effect of this hit can't be armed again by the
    // next.
    SceneObject* explosion = std::exchange(m_explosionPooledEffect, nullptr).get();
    if (explosion)
        Arm(*ExplosionIn(*explosion), target, damageInfo);
    // The condition is judged on the finished damage. It governs only what is shown; an explosion
    // taken earlier has been armed by now either way.
    const bool isShown = m_impactEffectPool.Initialised() && m_damageInfoConditionData.Evaluate(damageInfo);
    if (isShown && explosion)
        m_impactEffectPool.PlayEffect(*explosion, *m_targetLocator, m_attachmentType);
    else if (isShown)
        SpawnEffects(target);
    else if (explosion) // it is out already, and has to come back
        m_impactEffectPool.AddToActive(*explosion, *m_targetLocator);
}

void ImpactEffectComponent::ZombieExplode(SceneObject& target)
{
    // Explosive effects are left out, because they are taken and armed only through the damage
    // calls.
    if (m_appliedToExplodedZombies && !m_isExplosion && m_impactEffectPool.Initialised())
        SpawnEffects(target);
}

void ImpactEffectComponent::SpawnEffects(SceneObject& target)
{
    m_impactEffectPool.PlayEffect(EffectPlace(target), m_attachmentType);
}
