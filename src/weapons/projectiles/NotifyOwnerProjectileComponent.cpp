/*
 * Has the owning weapon's damage component hit the remembered target when the projectile
 * detonates. If NotifyOnDetonation is set, the hit is handed to GatherKills and the kills it
 * returns are reported to the PlayerAttack; otherwise the hit is dealt directly.
 */
#include "weapons/projectiles/NotifyOwnerProjectileComponent.h"

#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

void NotifyOwnerProjectileComponent::ProjectileDetonated()
{
    engine::SceneObject* target = m_target.get();
    WeaponBehaviour* weapon = m_projectile->Owner();
    auto* damage = weapon ? weapon->GetComponent<DamageTargetComponent>() : nullptr;
    const auto hit = [&] {
        if (target && damage)
            damage->DamageZombie(target, 0, m_projectile);
    };
    if (m_projectile->NotifyOnDetonation())
    {
        PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
        WeaponTargets killed;
        for (const PlayerAttack::ZombieKillData& kill : attack.GatherKills(hit))
            killed.push_back(kill.m_zombie);
        attack.OnProjectileDetonated(weapon, killed, target != nullptr, {});
    }
    else
        hit();
    // A second detonation in the same flight finds no target and deals no second hit.
    m_target = nullptr;
}
