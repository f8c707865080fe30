/*
 * Turns one press into a delayed blow against every zombie in a box. TriggerSecondaryFire pays
 * first, then sets the weapon's cooldown, plays the animation and starts DelayTriggerDamage, which
 * calls ApplyDamage when the delay is over. While that routine runs, m_whipping keeps the weapon
 * from firing. The components in m_weaponComponents are called around each blow and each hit, and
 * the kills are reported together at the end.
 */
#include "weapons/abilities/WhipAbilityComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

void WhipAbilityComponent::Describe(engine::TypeBuilder<WhipAbilityComponent>& type)
{
    type.Field("m_damageDelay", &WhipAbilityComponent::m_damageDelay)
        .Field("m_whipDuration", &WhipAbilityComponent::m_whipDuration)
        .Field("m_animationCount", &WhipAbilityComponent::m_animationCount)
        .Field("m_whipAmmoCount", &WhipAbilityComponent::m_whipAmmoCount)
        .Field("m_regularAmmoUsed", &WhipAbilityComponent::m_regularAmmoUsed)
        .Field("m_useRemainingClip", &WhipAbilityComponent::m_useRemainingClip)
        .Field("m_weaponComponents", &WhipAbilityComponent::m_weaponComponents);
}

void WhipAbilityComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Without data the damage amount stays as it was.
    if (data)
        m_damageInfo.damageAmount = Data().m_whipDamage;
    m_damageInfo.weapon = weapon;
    m_currentAmmoCount = m_whipAmmoCount;
    // DelayTriggerDamage waits for the difference of the two after the hit. A duration of 0.3 with
    // a delay of 0.4 becomes 0.4, which leaves a wait of 0 rather than a negative one.
    m_whipDuration = std::max(m_whipDuration, m_damageDelay);
    for (const auto& component : m_weaponComponents)
        component->Init(weapon, nullptr);
}

bool WhipAbilityComponent::SecondaryFireAvailable()
{
    // With its own charges the base class's check is enough. When it lives on the clip, it also
    // needs rounds, and no reload or lash under way.
    return Super::SecondaryFireAvailable() && (!UsesRegularAmmo() || (HasRounds() && !m_reloading && !m_whipping));
}

// The lash

void WhipAbilityComponent::TriggerSecondaryFire()
{
    Pay();
    ShowAvailability();
    m_weapon->SetCooldownTimer(m_whipDuration);
    m_variants.ChooseForArms(m_animationCount);
    PlaySpecialAttack();
    if (m_damageDelay != NeverHits)
        StartRoutine(DelayTriggerDamage(m_damageDelay));
}

void WhipAbilityComponent::Pay()
{
    if (!UsesRegularAmmo())
    {
        // With 2 charges the first lash leaves 1 and the ability stays active; the second leaves 0
        // and switches it off.
        m_abilityActive = --m_currentAmmoCount > 0;
        return;
    }
    SpendRounds(m_regularAmmoUsed, m_useRemainingClip);
    if (AmmoComponent* rounds = m_weapon->AmmoComponent())
        rounds->RefreshAmmoUI();
}

engine::Routine WhipAbilityComponent::DelayTriggerDamage(float delay)
{
    // Stays set for the full duration, before and after the hit: with a delay of 0.3 in 0.8
    // seconds, the second wait is 0.5.
    m_whipping = true;
    co_await engine::Seconds(delay);
    ApplyDamage();
    co_await engine::Seconds(m_whipDuration - delay);
    m_whipping = false;
}

void WhipAbilityComponent::ApplyDamage()
{
    constexpr float BoxHeight = 100.0f; // metres
    constexpr float NoInnerBox = -1.0f;
    for (const auto& component : m_weaponComponents)
        component->WeaponAction(false);

    // The box starts at the player but is turned as the weapon model is. The list is a member,
    // used again for each lash.
    m_weapon->ZombieManager->GetZombiesInBoxNonAlloc(
        targets, m_weapon->PlayerPhysics->Transform().Position(), m_weapon->WeaponModel->Transform().Rotation(),
        Data().m_whipBoxWidth, Data().m_whipBoxLength, 0.0f, BoxHeight, NoInnerBox);
    // Kills are gathered first, so that listeners hear of the whole lash in one event, and of none
    // if nothing died.
    WeaponTargets killed;
    for (const auto& target : targets)
        if (target && DamageZombie(*target))
            killed.push_back(target);

    for (const auto& component : m_weaponComponents)
        component->PostWeaponAction();
    if (!killed.empty())
        GameContext::Instance()->ZombieDamage->OnZombiesExploded.Raise(killed, ZombieDamage::DamageSource::WEAPON,
                                                                       m_weapon.get());
}

bool WhipAbilityComponent::DamageZombie(engine::SceneObject& target)
{
    DamageInfo hit = m_damageInfo; // what is made of one hit is not handed on to the next
    // The components see the hit before the damage is dealt and once more afterwards; whether it
    // was fatal is read last, from this target's own copy.
    for (const auto& component : m_weaponComponents)
        component->TargetDamaged(target, hit);
    GameContext::Instance()->ZombieDamage->WeaponDamageZombie(target, hit, ZombieDamage::DeathEffect::Explosion);
    for (const auto& component : m_weaponComponents)
        component->PostZombieDamaged(target, hit);
    return hit.fatal;
}

// Its button

void WhipAbilityComponent::RefreshHUD(bool active)
{
    RefreshIcon(active);
    ShowCharges(m_currentAmmoCount, m_whipAmmoCount > 1);
}

void WhipAbilityComponent::OnEquip()
{
    Super::OnEquip();
    RefreshHUD(true);
}

void WhipAbilityComponent::OnUnequip()
{
    Super::OnUnequip();
    // Cleared here without waiting for the routine's last line, so a lash cannot keep the weapon
    // blocked after it is put away.
    m_whipping = false;
}

void WhipAbilityComponent::ReloadFinished()
{
    m_reloading = false;
    ShowAvailability();
}

void WhipAbilityComponent::OnAmmoCollected()
{
    // When lashes are paid from the clip, Pay leaves the charges alone, so they are always full
    // here and no pickup is animated.
    const bool wasFull = std::exchange(m_currentAmmoCount, m_whipAmmoCount) >= m_whipAmmoCount;
    Super::OnAmmoCollected();
    if (!wasFull)
        AnimatePickup();
}
