/*
 * Splashes blood on the player's camera after a close kill, or when a zombie has killed the
 * player. Both ways lead through the virtual PlayEffect, which picks a pool for the zombie, and
 * end in the overload that attaches the effect to the camera found in OnCreate. Init settles the
 * range against which kills are measured.
 */
#include "weapons/impacts/BloodCameraEffectComponent.h"

#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/props/DestructibleProp.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/effects/ZombieParticleEffectOverride.h"

using engine::SceneObject;

void BloodCameraEffectComponent::Describe(engine::TypeBuilder<BloodCameraEffectComponent>& type)
{
    type.Field("m_maxRange", &BloodCameraEffectComponent::m_maxRange)
        .Field("m_effectPool", &BloodCameraEffectComponent::m_effectPool)
        .Method("PlayEffectOnPlayerDeath", &BloodCameraEffectComponent::PlayEffectOnPlayerDeath);
}

void BloodCameraEffectComponent::OnCreate()
{
    m_effectPool.Initialise(GetObject());
    // Without a player camera the target stays empty, and PlayEffect then shows nothing.
    if (const auto eyes = GameContext::Instance()->PlayerCamera)
        m_targetCamera = eyes->Camera();
}

void BloodCameraEffectComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // A range set in the data wins; only the marker for any range is replaced. Enemy fake weapons
    // pass no weapon and keep what they have.
    if (weapon && m_maxRange == AnyRange)
        m_maxRange = weapon->LevelDefinition().m_componentLoader.m_pointBlankData.m_pointBlankRange;
}

// Measures along z only and keeps the sign. With a range of 5 and the player at z 100, a zombie at
// 104 passes and one at 106 does not, while one at 90 gives -10 and passes too.
bool BloodCameraEffectComponent::WithinRange(const SceneObject& target) const
{
    const float player = GameContext::Instance()->PlayerMovement->Transform().Position().z;
    return m_maxRange == AnyRange || target.Transform().Position().z - player <= m_maxRange;
}

void BloodCameraEffectComponent::PostZombieDamaged(SceneObject& target, const DamageInfo& damageInfo)
{
    if (damageInfo.fatal && WithinRange(target) && !target.GetComponent<DestructibleProp>())
        PlayEffect(&target);
}

void BloodCameraEffectComponent::PlayEffectOnPlayerDeath()
{
    // The range is not asked here: whoever killed the player counts as close.
    if (const ZombieBehaviour* killer = GameContext::Instance()->PlayerDeath->KillerZombie())
        PlayEffect(killer->GetObject());
}

void BloodCameraEffectComponent::PlayEffect(const SceneObject* target)
{
    if (target)
        PlayEffect(PoolFor(*target, m_effectPool));
}

void BloodCameraEffectComponent::PlayEffect(ParticleEffectPool& pool) const
{
    if (m_targetCamera)
        pool.PlayEffect(*m_targetCamera->GetObject(), ParticleEffectPool::AttachmentType::PARENTED);
}

// The reference points into the zombie's own override or to the usual pool, so use it at once and
// don't keep it.
ParticleEffectPool& BloodCameraEffectComponent::PoolFor(const SceneObject& target, ParticleEffectPool& usual)
{
    const auto* own = target.GetComponent<ZombieParticleEffectOverride>();
    return own && own->OverridesCameraSplatterEffects() ? *own->CameraSplatterEffectsPool : usual;
}
