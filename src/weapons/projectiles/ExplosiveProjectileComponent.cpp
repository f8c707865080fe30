/*
 * Carries an explosion with the projectile and sets it off where that detonates. Weapon, damage
 * and radius are handed over just before, so changes made during the flight still count. The hits
 * are reported either by the explosion's own events or by one call to the player's attack.
 */
#include "weapons/projectiles/ExplosiveProjectileComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/explosions/Explosion.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

void ExplosiveProjectileComponent::Describe(engine::TypeBuilder<ExplosiveProjectileComponent>& type)
{
    type.Field("m_explosionPrefab", &ExplosiveProjectileComponent::m_explosionPrefab)
        .Field("m_damageOverride", &ExplosiveProjectileComponent::m_damageOverride)
        .Field("m_radiusOverride", &ExplosiveProjectileComponent::m_radiusOverride);
}

WeaponBehaviour* ExplosiveProjectileComponent::WeaponBehaviour() const
{
    return m_weaponBehaviour.get();
}

void ExplosiveProjectileComponent::SetWeaponBehaviour(::WeaponBehaviour* weapon)
{
    m_weaponBehaviour = weapon;
}

void ExplosiveProjectileComponent::MakeExplosion()
{
    // Start and detonation both come here, and whichever is second finds the explosion made.
    if (!m_explosion.IsCreated())
        m_explosion.Create(m_explosionPrefab.get());
}

void ExplosiveProjectileComponent::ProjectileDetonated()
{
    MakeExplosion(); // what hits something at once has not started yet
    Explosion* explosion = m_explosion.Prepare(Transform().Position(), m_radiusOverride);
    if (!explosion)
        return;
    explosion->SetWeaponDamageSource(m_weaponBehaviour.get());
    if (m_damageOverride != -1.0f)
        explosion->SetDamage(m_damageOverride);
    const bool notify = m_projectile->NotifyOnDetonation();
    // Set before ApplyExplosion, or the same hits would be reported twice. Targets and HitAnyone
    // are read after it, when they hold this explosion's results.
    explosion->DontRaiseEvents = notify;
    explosion->ApplyExplosion();

    const auto game = GameContext::Instance();
    if (notify)
        game->PlayerAttack->OnProjectileDetonated(m_projectile->Owner(), explosion->Targets, explosion->HitAnyone, {});
    // An explosion that names no sound gets the shared one, played on the player.
    if (explosion->AudioEffectId().empty())
        Audio::PlaySoundEvent(Audio::GendadeExplosion, game->PlayerMovement->GetObject());
}
