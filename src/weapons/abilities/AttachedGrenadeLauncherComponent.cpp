/*
 * Answers a press of secondary fire with a movement of the arms and, a tenth of a second later,
 * launches the weapon's projectile and starts the cooldown.
 */
#include "weapons/abilities/AttachedGrenadeLauncherComponent.h"

#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/projectiles/WeaponProjectileComponent.h"

void AttachedGrenadeLauncherComponent::TriggerSecondaryFire()
{
    Super::TriggerSecondaryFire();
    BeginLaunch();
    ShowAvailability();
}

void AttachedGrenadeLauncherComponent::BeginLaunch()
{
    constexpr float DelaySeconds = 0.1f;
    m_weapon->PlayerAttack->FireAttachedGrenade();
    CallLater(&AttachedGrenadeLauncherComponent::Launch, DelaySeconds);
}

void AttachedGrenadeLauncherComponent::Launch()
{
    // Looked up at the first launch and then kept. Without a projectile component only the
    // cooldown starts.
    if (!m_projectileComponent)
        m_projectileComponent = m_weapon->GetComponent<WeaponProjectileComponent>();
    if (m_projectileComponent)
        m_projectileComponent->ManualLaunch();
    m_weapon->StartCooldown();
}
