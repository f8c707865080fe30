#include "liveops/challenges/ChallengeKill.h"

#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerLastChance.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieDamage.h"

#include <algorithm>

namespace
{

bool IsMelee(const WeaponBehaviour* weapon)
{
    return weapon && weapon->Definition().m_prefabName.starts_with("Melee");
}

} // namespace

void ChallengeKill::Subscribe()
{
    Challenge::Subscribe();
    const auto game = GameContext::Instance();
    Listen(m_run.playerAttack, &PlayerAttack::OnZombieKilled, &ChallengeKill::ValidateZombieKills);
    Listen(m_run.playerAttack, &PlayerAttack::OnProjectileDetonatedEvent, &ChallengeKill::OnProjectileDetonated);
    Listen(game->WorldManager, &WorldManager::OnDestructiblePropDestroyed, &ChallengeKill::OnDestructiblePropDestroyed);
    Listen(game->ZombieDamage, &ZombieDamage::OnZombiesExploded, &ChallengeKill::OnZombiesExploded);
    Listen(game->ZombieDamage, &ZombieDamage::OnZombieKilledByCompanion, &ChallengeKill::OnZombieKilledByCompanion);
    Listen(game->ZombieDamage, &ZombieDamage::OnZombieKilledByLastChanceWeapon,
           &ChallengeKill::OnZombieKilledByLastChanceWeapon);
    Listen(game->ZombieDamage, &ZombieDamage::OnZombieKilledByLifeSaverCompanion,
           &ChallengeKill::OnZombieKilledByLifeSaverCompanion);
    Listen(game->ZombieDamage, &ZombieDamage::OnZombieKilledByOthers, &ChallengeKill::OnZombieKilledByOthers);
    Listen(game->PlayerLastChance, &PlayerLastChance::OnShankUsed, &ChallengeKill::OnZombieShanked);
}

// Shots

void ChallengeKill::OnBulletFired(bool previouslyHeld, WeaponBehaviour* weapon, const Kills& kills, bool anyZombiesHit)
{
    Challenge::OnBulletFired(previouslyHeld, weapon, kills, anyZombiesHit);
    ValidateZombieKills(weapon, kills);
}

void ChallengeKill::OnProjectileDetonated(WeaponBehaviour* weapon, const Kills& kills, bool hitAnyone)
{
    if (hitAnyone)
        ValidateZombieKills(weapon, kills);
    else
        ResetIfNoMissesRequired();
}

void ChallengeKill::ValidateZombieKills(WeaponBehaviour* weapon, const Kills& kills)
{
    if (kills.empty() || !CountsZombies() || !IsAnyOr(DamageSource::WEAPON) ||
        !IsWeaponValid(weapon, DamageSource::WEAPON))
        return;
    if ((m_challengeDefinition.m_lastBullet && !kills.front().m_lastBulletInClip) ||
        (m_challengeDefinition.m_singleClip && IsMelee(weapon)))
        return;
    CountKills(std::ranges::count_if(kills, [this](const PlayerAttack::ZombieKillData& kill) {
        return kill.IsZombie && IsZombieValid(kill.m_zombie.get()) && IsDamageInfoValid(kill.m_damageInfo);
    }));
}

void ChallengeKill::CountKills(std::ptrdiff_t kills)
{
    const int atOnce = m_challengeDefinition.m_count;
    if (atOnce < 1 || kills >= atOnce)
        IncrementProgress(atOnce < 2 ? static_cast<int>(kills) : 1);
}

// Other ways to kill

void ChallengeKill::OnZombiesExploded(const Zombies& zombies, DamageSource source, WeaponBehaviour* weapon)
{
    if (!CountsZombies() || !IsDamageSourceValid(source, weapon) || !IsWeaponValid(weapon, source) ||
        !CountsWithoutBullet())
        return;
    CountKills(std::ranges::count_if(zombies, [this](const auto& zombie) { return IsZombieValid(zombie.get()); }));
}

void ChallengeKill::OnZombieKilledByCompanion(engine::SceneObject& zombie, CompanionBehaviour&)
{
    CountSingleKill(&zombie, DamageSource::COMPANION, EquippedWeapon());
}

void ChallengeKill::OnZombieKilledByOthers(engine::SceneObject& zombie)
{
    CountSingleKill(&zombie, DamageSource::NONE, nullptr);
}

void ChallengeKill::OnZombieShanked(engine::SceneObject* zombie)
{
    if (!CountsZombies())
        return;
    if (m_challengeDefinition.m_glancingResets)
        ResetProgress();
    else
        CountSingleKill(zombie, DamageSource::SHANK, nullptr);
}

void ChallengeKill::OnZombieKilledByLastChanceWeapon(engine::SceneObject& zombie, WeaponBehaviour* weapon)
{
    if (m_challengeDefinition.m_glancingResets)
        ResetProgress();
    else
        ValidateZombieKills(weapon, {{zombie, DamageInfo(), false}});
}

void ChallengeKill::CountSingleKill(const engine::SceneObject* zombie, DamageSource source,
                                    const WeaponBehaviour* weapon)
{
    if (CountsZombies() && IsAnyOr(source) && IsWeaponValid(weapon, source) && CountsWithoutBullet() &&
        IsZombieValid(zombie) && m_challengeDefinition.m_count <= 1)
        IncrementProgress(1);
}

void ChallengeKill::OnDestructiblePropDestroyed()
{
    if (m_challengeDefinition.m_target == Target::BARREL && IsWeaponValid(EquippedWeapon(), DamageSource::WEAPON))
        IncrementProgress(1);
}

// What counts

bool ChallengeKill::IsAnyOr(DamageSource source) const
{
    return m_challengeDefinition.m_damageSource == DamageSource::NONE || m_challengeDefinition.m_damageSource == source;
}

bool ChallengeKill::IsDamageSourceValid(DamageSource source, const WeaponBehaviour* weapon) const
{
    if (m_challengeDefinition.m_damageSource != DamageSource::WEAPON)
        return IsAnyOr(source);
    // Mounted guns shoot barrels to kill.
    const bool isMountedGun = weapon && weapon->Definition().m_class == WeaponClass::MOUNTED;
    return source == DamageSource::WEAPON || source == DamageSource::ATTACHED_GRENADE ||
           (source == DamageSource::BARREL && isMountedGun && m_challengeDefinition.m_count == 1);
}

bool ChallengeKill::IsDamageInfoValid(const DamageInfo& damageInfo) const
{
    return (!m_challengeDefinition.m_criticalHit || damageInfo.isCriticalHit) &&
           (!m_challengeDefinition.m_pointBlank || damageInfo.pointBlank);
}

bool ChallengeKill::CountsWithoutBullet() const
{
    return IsDamageInfoValid({}) && !m_challengeDefinition.m_lastBullet;
}
