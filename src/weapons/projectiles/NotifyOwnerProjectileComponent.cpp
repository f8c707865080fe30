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
    WeaponTargets killed;
    if (target && damage && damage->DamageZombie(target, 0, m_projectile))
        killed.emplace_back(target);
    if (m_projectile->NotifyOnDetonation())
        GameContext::Instance()->PlayerAttack->OnProjectileDetonated(weapon, killed, target != nullptr, {});
    m_target = nullptr;
}
