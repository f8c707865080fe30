/*
 * Turns a selected target into one hit of fixed strength and reports a squad's kills.
 * TargetSelected calls the virtual DamageZombie, which checks the target and passes the result of
 * DamageOf to the overload that deals it. A subclass can replace the first and still deal its
 * damage through the second.
 */
#include "weapons/damage/CompanionDamageComponent.h"

#include "companions/CompanionWeaponBehaviour.h"
#include "companions/Squad.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"

#include <algorithm>
#include <cmath>

using engine::SceneObject;

void CompanionDamageComponent::Describe(engine::TypeBuilder<CompanionDamageComponent>& type)
{
    type.Field("m_zombieDeathAnim", &CompanionDamageComponent::m_zombieDeathAnim);
}

float CompanionDamageComponent::DamageOf(const SceneObject& target) const
{
    const auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie)
        return 1.0f;
    // At least one shot, so the division below holds for a count of zero too.
    const int shots = std::max(1, m_companionWeapon->Companion->HumanCompanionBaseData().m_shotsToKill);
    // Rounded up, or the last shot would fall short: 100 health in 3 shots gives 34 each, 102 in
    // all, where 33 would leave 1.
    return std::ceil(zombie->ZombieDefinition()->m_health / static_cast<float>(shots));
}

void CompanionDamageComponent::TargetSelected(SceneObject& target, int targetIndex)
{
    DamageZombie(target, targetIndex);
}

void CompanionDamageComponent::DamageZombie(SceneObject& target, int)
{
    const auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie || zombie->CanInteractWith())
        DamageZombie(target, DamageOf(target));
}

void CompanionDamageComponent::DamageZombie(SceneObject& target, float damage)
{
    HumanCompanionBehaviour& companion = *m_companionWeapon->Companion;
    // The record is reused, so it is emptied before each hit.
    m_damageInfo = {};
    m_damageInfo.damageAmount = damage;
    m_damageInfo.ignoreArmour = true;
    m_damageInfo.deathAnimation = m_zombieDeathAnim;
    m_damageInfo.companion = &companion;
    m_companionWeapon->TargetDamaged(target, m_damageInfo);
    GameContext::Instance()->ZombieDamage->WeaponDamageZombie(target, m_damageInfo);
    m_companionWeapon->PostZombieDamaged(target, m_damageInfo);
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    // Read last, after the weapon's components and ZombieDamage have had the record.
    if (m_damageInfo.fatal && zombie && companion.Squad())
        companion.Squad()->OnZombieKilledBySquad.Raise(*zombie, companion);
}
