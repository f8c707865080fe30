#include "weapons/projectiles/ExplosiveProjectileComponent.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerAttack.h"
#include "player/PlayerMovement.h"
#include "presentation/Audio.h"
#include "weapons/Explosion.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

void ExplosiveProjectileComponent::Describe(engine::TypeBuilder<ExplosiveProjectileComponent>& type)
{
    type.Field("m_explosionPrefab", &ExplosiveProjectileComponent::m_explosionPrefab)
        .Field("m_damageOverride", &ExplosiveProjectileComponent::m_damageOverride)
        .Field("m_radiusOverride", &ExplosiveProjectileComponent::m_radiusOverride);
}

void ExplosiveProjectileComponent::SetWeaponBehaviour(WeaponBehaviour* weapon)
{
    m_weaponBehaviour = weapon;
}

void ExplosiveProjectileComponent::OnStart()
{
    MakeExplosion();
}

void ExplosiveProjectileComponent::OnDestroy()
{
    engine::Destroy(m_explosionObject.get());
}

void ExplosiveProjectileComponent::MakeExplosion()
{
    if (m_explosion || !m_explosionPrefab)
        return;
    m_explosionObject = engine::Instantiate(*m_explosionPrefab);
    m_explosion = m_explosionObject->GetComponentInChildren<Explosion>();
    if (!m_explosion)
        return;
    m_explosion->SetWeaponDamageSource(m_weaponBehaviour.get());
    m_defaultRadius = m_explosion->BaseRadius();
}

void ExplosiveProjectileComponent::ProjectileDetonated()
{
    MakeExplosion(); // what hits something at once has not started yet
    if (!m_explosion)
        return;
    if (m_damageOverride != -1.0f)
        m_explosion->SetDamage(m_damageOverride);
    const float radius = m_radiusOverride != -1.0f ? m_radiusOverride : m_defaultRadius;
    m_explosion->SetRadiusOverride(radius);
    m_explosion->SetParticleSizeMultiplier(radius / m_defaultRadius);
    m_explosion->Transform().SetPosition(Transform().Position());
    const bool notify = m_projectile->NotifyOnDetonation();
    m_explosion->DontRaiseEvents = notify;
    m_explosion->ApplyExplosion();

    const auto game = GameContext::Instance();
    if (notify)
        game->PlayerAttack->OnProjectileDetonated(m_projectile->Owner(), m_explosion->Targets, m_explosion->HitAnyone,
                                                  {});
    if (m_explosion->AudioEffectId().empty())
        Audio::PlaySoundEvent("SFX/GrenadeExplosion", game->PlayerMovement->GetObject());
}

float ExplosiveProjectileComponent::PostExplosionDeallocationTime() const
{
    return m_explosion ? m_explosion->Duration() : 0.0f;
}
