/*
 * Follows zombies that a hit sends flying and hurts others in their way. Each flight gets its own
 * routine, which sweeps a box around the flying zombie every frame while the knockback lasts and
 * deals the weapon's damage to whoever is newly inside. The list of those already hit belongs to
 * one flight, so two flights can both hurt the same zombie.
 */
#include "weapons/damage/KnockbackCollateralComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>

void KnockbackCollateralComponent::Describe(engine::TypeBuilder<KnockbackCollateralComponent>& type)
{
    type.Field("m_hitBoxWidth", &KnockbackCollateralComponent::m_hitBoxWidth)
        .Field("m_innerHitBoxWidth", &KnockbackCollateralComponent::m_innerHitBoxWidth);
}

void KnockbackCollateralComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    // A survivor is followed only for a delayed explosion knockback; an ordinary knockbackInfo
    // does not count here.
    const bool flies = damageInfo.fatal || damageInfo.delayedExplosionKnockback.ApplyTo != KnockBackInfo::ApplyOn::None;
    if (auto* zombie = target.GetComponent<ZombieBehaviour>(); zombie && flies && GetObject()->ActiveInHierarchy())
        StartRoutine(FollowFlight(zombie));
}

engine::Routine KnockbackCollateralComponent::FollowFlight(engine::Ref<ZombieBehaviour> flying)
{
    // The flying zombie is listed from the start, so it cannot hit itself.
    WeaponTargets alreadyHit = {flying->GetObject()};
    // Checked anew each frame, because weapon or zombie may disappear during the flight.
    while (m_weapon && flying && flying->BeingKnockedBack() && flying->GetObject()->ActiveInHierarchy())
    {
        Sweep(*flying, alreadyHit);
        co_await engine::NextFrame();
    }
}

void KnockbackCollateralComponent::Sweep(const ZombieBehaviour& flying, WeaponTargets& alreadyHit) const
{
    constexpr float Height = 1.0f; // metres
    const engine::Vector3 place = flying.Transform().Position();
    for (const auto& target : m_weapon->ZombieManager->GetZombiesInBox(
             place, engine::Quaternion::LookRotation(-flying.Forward()), m_hitBoxWidth, 2.0f * m_hitBoxWidth,
             -m_hitBoxWidth, Height, m_hitBoxWidth, false))
        if (target && std::ranges::find(alreadyHit, target) == alreadyHit.end())
        {
            alreadyHit.push_back(target);
            KnockOver(*target, target->Transform().Position().x - place.x);
        }
}

void KnockbackCollateralComponent::KnockOver(engine::SceneObject& target, float offset) const
{
    DamageInfo info;
    // Uses the weapon's plain damage, not that of the hit that began the flight. The weapon must
    // have a DamageTargetComponent.
    info.damageAmount = static_cast<float>(m_weapon->GetComponent<DamageTargetComponent>()->Damage());
    info.weapon = m_weapon;
    info.ammo = m_weapon->Ammo;
    // With an inner width of 0.5, an offset of 0.4 falls in the middle, 0.8 to the right and −0.8
    // to the left.
    info.deathAnimation = std::abs(offset) <= m_innerHitBoxWidth ? "KnockbackMiddle"
                          : offset > 0.0f                        ? "KnockbackRight"
                                                                 : "KnockbackLeft";
    ZombieDamage& damage = *GameContext::Instance()->ZombieDamage;
    damage.WeaponDamageZombie(target, info); // props too
    if (info.fatal)
        damage.OnZombiesExploded.Raise({&target}, ZombieDamage::DamageSource::WEAPON, Weapon());
}
