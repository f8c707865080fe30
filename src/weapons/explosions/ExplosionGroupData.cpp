/*
 * Gathers what several explosions of one damage source hit and tells it once. An explosion joins
 * through AddExplosionInstance and leaves through ReportResult; the last to leave takes the group
 * off the shared list and has PostResult send the sum, either to the player's attack as a
 * projectile hit or as a general event.
 */
#include "weapons/explosions/ExplosionGroupData.h"

#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "weapons/projectiles/WeaponProjectileComponent.h"
#include "zombies/ZombieDamage.h"

#include <algorithm>

namespace
{

bool FiresExplosives(const WeaponBehaviour& weapon)
{
    return weapon.Ammo && weapon.Ammo->AmmoHasType(AmmoType::EXPLOSIVE, true);
}

/// As an attached launcher does; what that kills is not the weapon's own shot.
bool LaunchesManually(const WeaponBehaviour& weapon)
{
    const auto* launcher = weapon.GetComponent<WeaponProjectileComponent>();
    return launcher && launcher->ManualFiring();
}

} // namespace

// Judged once, when the group is made; PostResult asks the weapon again before it relies on the
// answer.
ExplosionGroupData::ExplosionGroupData(DamageSource damageSourceType, WeaponBehaviour* weapon)
    : m_damageSourceType(damageSourceType), m_weaponDamageSource(weapon),
      m_isWeaponProjectileDetonation(damageSourceType == DamageSource::WEAPON && weapon && FiresExplosives(*weapon) &&
                                     !LaunchesManually(*weapon))
{}

std::shared_ptr<ExplosionGroupData> ExplosionGroupData::GetInstance(DamageSource damageSourceType,
                                                                    WeaponBehaviour* weapon)
{
    const auto known = std::ranges::find(s_instances, damageSourceType, &ExplosionGroupData::m_damageSourceType);
    if (known != s_instances.end())
        return *known;
    return s_instances.emplace_back(std::make_shared<ExplosionGroupData>(damageSourceType, weapon));
}

void ExplosionGroupData::AddExplosionInstance(Explosion& explosion)
{
    // Works only on a group that a shared_ptr already owns, as those from GetInstance are.
    explosion.ExplosionGroup = shared_from_this();
    m_explosions.emplace_back(&explosion);
    // One point-blank member marks the whole group.
    m_pointBlank = m_pointBlank || explosion.DamageInfo.pointBlank;
}

void ExplosionGroupData::ReportResult(Explosion& sender, const Explosion::TargetList& targets,
                                      const DamageInfo& damageInfo)
{
    const auto self = shared_from_this(); // the sender may hold the last reference
    // A zombie caught by two blasts counts once: {A, B} followed by {B, C} leaves A, B and C.
    for (const auto& target : targets)
        ListUtils::AddIfNotExist(m_targetsHit, target);
    m_hitAnyone = m_hitAnyone || !targets.empty();
    // Members destroyed before they could report go too, or the group would wait for them for
    // ever.
    std::erase_if(m_explosions, [&sender](const auto& member) { return !member || member == &sender; });
    sender.ExplosionGroup = nullptr;
    if (!m_explosions.empty())
        return;
    // Off the list before the result is posted, so that an explosion set off by a listener starts
    // a new group instead of joining this finished one.
    std::erase(s_instances, self);
    PostResult(damageInfo);
}

void ExplosionGroupData::PostResult(DamageInfo damageInfo) const
{
    const auto game = GameContext::Instance();
    WeaponBehaviour* weapon = m_weaponDamageSource.get();
    // The rest of the damage info is that of the last explosion to report.
    damageInfo.pointBlank = m_pointBlank;
    // The weapon may have been loaded with something else while the round was on its way.
    const bool roundWasExplosive = damageInfo.projectile && damageInfo.projectile->IsExplosive();
    if (m_isWeaponProjectileDetonation && weapon && (FiresExplosives(*weapon) || roundWasExplosive) &&
        !LaunchesManually(*weapon))
        game->PlayerAttack->OnProjectileDetonated(weapon, m_targetsHit, m_hitAnyone, damageInfo);
    else
        game->ZombieDamage->OnZombiesExploded.Raise(m_targetsHit, m_damageSourceType, weapon);
}
