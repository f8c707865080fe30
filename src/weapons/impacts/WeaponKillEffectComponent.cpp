/*
 * Runs a particle effect on the weapon for as long as hits keep coming. Init makes one stopped
 * copy of the prefab at the attach point, PostZombieDamaged plays it and sets the timer, and
 * OnUpdate stops it when the timer has run out.
 */
#include "weapons/impacts/WeaponKillEffectComponent.h"

#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/props/DestructibleProp.h"
#include "zombies/DamageInfo.h"

void WeaponKillEffectComponent::Describe(engine::TypeBuilder<WeaponKillEffectComponent>& type)
{
    type.Field("particlePrefab", &WeaponKillEffectComponent::particlePrefab)
        .Field("attachPoint", &WeaponKillEffectComponent::attachPoint)
        .Field("m_effectTime", &WeaponKillEffectComponent::m_effectTime)
        .Field("m_includeBarrels", &WeaponKillEffectComponent::m_includeBarrels)
        .Field("m_fatalOnly", &WeaponKillEffectComponent::m_fatalOnly);
}

void WeaponKillEffectComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // A repeated Init keeps the copy it has, or they would pile up at the attach point.
    if (particleClone)
        return;
    particleClone = engine::Instantiate(*particlePrefab, attachPoint.get());
    particleClone->Transform().SetLocalPosition(engine::Vector3::Zero());
    particleClone->Transform().SetLocalRotation(engine::Quaternion::Identity());
    particleClone->Stop();
}

void WeaponKillEffectComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    if ((m_fatalOnly && !damageInfo.fatal) || (!m_includeBarrels && target.GetComponent<DestructibleProp>()))
        return;
    // A hit while the effect runs only sets the time anew. With 1 s of effect, hits at 0 and 0.6 s
    // start it once and stop it at 1.6 s.
    if (!Utils::IsTimerRunning(m_currentTime))
        particleClone->Play();
    m_currentTime = m_effectTime;
}

void WeaponKillEffectComponent::OnUpdate()
{
    if (Utils::UpdateTimer(m_currentTime, engine::Time::Delta()))
        particleClone->Stop();
}
