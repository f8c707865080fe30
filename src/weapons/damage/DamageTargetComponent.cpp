/*
 * Deals a weapon's damage to the targets selected for it. The DamageZombie overloads all end in
 * the longest one, which fills the shared m_damageInfo, lets the weapon's components change it,
 * applies it and tells them afterwards. Ammo with an explosive impact can postpone the damage or
 * take the place of the direct hit. The record is a member that the helpers read and write, so
 * BeginHit has to come first for every hit.
 */
#include "weapons/damage/DamageTargetComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/damage/DamageTargetData.h"
#include "weapons/damage/KnockbackCollateralComponent.h"
#include "weapons/explosions/Explosion.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"

using engine::SceneObject;

void DamageTargetComponent::Describe(engine::TypeBuilder<DamageTargetComponent>& type)
{
    type.Field("m_triggerState", &DamageTargetComponent::m_triggerState);
}

const DamageTargetData& DamageTargetComponent::Data() const
{
    return DataAs<DamageTargetData>();
}

int DamageTargetComponent::Damage() const
{
    return Data().m_damage;
}

float DamageTargetComponent::Duration() const
{
    return Data().m_damageDuration;
}

float DamageTargetComponent::GetTotalDamageForNextShot() const
{
    // Counts as the first target, index 0, and leaves out what components would add on impact.
    return static_cast<float>(Damage()) * m_weapon->Ammo->GetDamageMultiplier(0);
}

void DamageTargetComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Looked up once and kept, so a later change of Enabled is not noticed until Init runs again.
    const auto* collateral = weapon ? weapon->GetComponent<KnockbackCollateralComponent>() : nullptr;
    m_hasCollateralKnockbackDamage = collateral && collateral->Enabled();
}

void DamageTargetComponent::TargetSelected(SceneObject& target, int targetIndex)
{
    if (m_triggerState == TriggerState::OnTargetSelected)
        DamageZombie(&target, targetIndex);
}

bool DamageTargetComponent::DamageZombie(SceneObject* target, int targetIndex)
{
    return DamageZombie(target, targetIndex, static_cast<float>(Damage()));
}

bool DamageTargetComponent::DamageZombie(SceneObject* target, int targetIndex,
                                         engine::Ref<ProjectileBehaviour> projectile)
{
    return DamageZombie(target, targetIndex, static_cast<float>(Damage()), projectile);
}

bool DamageTargetComponent::DamageZombie(SceneObject* target, int targetIndex, float damage,
                                         engine::Ref<ProjectileBehaviour> projectile)
{
    const ZombieBehaviour* zombie = target ? target->GetComponent<ZombieBehaviour>() : nullptr;
    // What flies slowly may arrive when its target has gone back to the pool.
    if (!target || (zombie && !(zombie->CanInteractWith() && target->ActiveInHierarchy())))
        return false;
    const Ammo& ammo = *m_weapon->Ammo;
    // The ammo may weigh targets by their index: 20 damage with a factor of 0.5 is entered as 10.
    BeginHit(ammo.GetDamageMultiplier(targetIndex) * damage, projectile);
    m_weapon->TargetDamaged(*target, m_damageInfo);
    // After the components, so that the ammo's choice wins over theirs, such as the head of a
    // critical hit.
    if (ammo.DismembermentOverride() != DismemberType::None)
        m_damageInfo.dismemberType = ammo.DismembermentOverride();
    // BeginHit clears explodes, so only a component can have set it for this hit. The direct hit
    // is left out only when CreateImpactEffect finds an explosion without delay.
    if (!m_damageInfo.explodes || !CreateImpactEffect(*target))
        GameContext::Instance()->ZombieDamage->WeaponDamageZombie(*target, m_damageInfo);
    m_weapon->PostZombieDamaged(*target, m_damageInfo);
    return m_damageInfo.fatal;
}

void DamageTargetComponent::BeginHit(float damage, engine::Ref<ProjectileBehaviour> projectile)
{
    // Resets field by field; what is not named here carries over from the hit before, so a new
    // field that belongs to one hit needs its line too.
    DamageInfo& info = m_damageInfo;
    info.damageAmount = damage;
    info.delayedExplosionDamage = 0.0f;
    info.explodes = false;
    info.isCriticalHit = false;
    info.dismemberType = DismemberType::None;
    info.fatal = false;
    info.knockbackInfo.ApplyTo = KnockBackInfo::ApplyOn::None;
    info.knockbackInfo.Displacement = engine::Vector3::Zero();
    info.knockbackInfo.Duration = -1.0f;
    info.pointBlank = false;
    info.ammo = m_weapon->Ammo;
    info.deathAnimation = m_weapon->Definition().GetZombieDeathAnimation();
    info.weapon = m_weapon;
    info.projectile = projectile;
}

const Explosion* DamageTargetComponent::ImpactExplosion() const
{
    const WeaponDefinition& weapon = m_weapon->Definition();
    const AmmoType selected = Ammo::SelectedAmmo(weapon.m_weaponIndex);
    const AmmoDefinition* ammo = m_weapon->Ammo->GetAmmoDefinition(selected, weapon.m_class, weapon.m_weaponIndex);
    // Null when the ammo has no definition, no effect, or an effect without an Explosion; inactive
    // children are searched as well.
    return ammo && ammo->m_impactEffect
               ? ammo->m_impactEffect->GetComponentInChildren<Explosion>(engine::Inactive::Include)
               : nullptr;
}

bool DamageTargetComponent::CreateImpactEffect(SceneObject& target)
{
    const Explosion* explosion = ImpactExplosion();
    if (!explosion)
        return false;
    if (ZombieBehaviour* zombie = target.GetComponent<ZombieBehaviour>())
    {
        zombie->SetCanKillPlayer(false);
        // With m_applyExplosionDamage, a zombie at 30 health hit for 50 keeps the damage in the
        // record and stays whole; at 80 health the 50 is postponed.
        if (Data().m_applyExplosionDamage && zombie->CurrentHealth() <= m_damageInfo.damageAmount)
            m_damageInfo.dismemberType = DismemberType::None;
        else
            DelayDamage();
    }
    // With a delay the caller still applies the record, in which DelayDamage may have set the
    // damage to zero.
    return explosion->ExplosionDelay() <= 0.0f;
}

void DamageTargetComponent::DelayDamage()
{
    // Copied before it is cleared, or the explosion would have nothing left to deal.
    m_damageInfo.delayedExplosionDamage = m_damageInfo.damageAmount;
    m_damageInfo.damageAmount = 0.0f;
    // Without collateral damage the knockback stays in the direct hit, and only the damage waits.
    if (!m_hasCollateralKnockbackDamage)
        return;
    m_damageInfo.delayedExplosionKnockback = m_damageInfo.knockbackInfo;
    m_damageInfo.knockbackInfo.ApplyTo = KnockBackInfo::ApplyOn::None;
    m_damageInfo.knockbackInfo.Displacement = engine::Vector3::Zero();
}
