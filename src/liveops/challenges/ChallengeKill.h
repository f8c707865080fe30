#pragma once

#include "liveops/challenges/Challenge.h"

class CompanionBehaviour;

/// Zombies to be killed, in the way that the definition asks for, or barrels to be shot. Where it wants several kills
/// at once, each shot or blast that manages it counts as one.
class ChallengeKill : public Challenge
{
public:
    using Challenge::Challenge;

protected:
    void Subscribe() override;
    void OnBulletFired(bool previouslyHeld, WeaponBehaviour* weapon, const Kills& kills, bool anyZombiesHit) override;

private:
    using Zombies = std::vector<engine::Ref<engine::SceneObject>>;

    void ValidateZombieKills(WeaponBehaviour* weapon, const Kills& kills);
    void OnProjectileDetonated(WeaponBehaviour* weapon, const Kills& kills, bool hitAnyone);
    void OnZombiesExploded(const Zombies& zombies, DamageSource source, WeaponBehaviour* weapon);
    void OnZombieKilledByCompanion(engine::SceneObject& zombie, CompanionBehaviour&);
    void OnZombieKilledByOthers(engine::SceneObject& zombie);
    void OnDestructiblePropDestroyed();

    // The player was nearly lost. That also counts as having been touched.
    void OnZombieShanked(engine::SceneObject* zombie);
    void OnZombieKilledByLastChanceWeapon(engine::SceneObject& zombie, WeaponBehaviour* weapon);
    void OnZombieKilledByLifeSaverCompanion(engine::SceneObject&, CompanionBehaviour&) { ResetIfNoGlancesRequired(); }

    void CountKills(std::ptrdiff_t kills);
    /// A kill without bullets, by this source and with this weapon or none.
    void CountSingleKill(const engine::SceneObject* zombie, DamageSource source, const WeaponBehaviour* weapon);
    bool CountsZombies() const { return m_challengeDefinition.m_target == Target::ZOMBIE; }
    bool IsAnyOr(DamageSource source) const;
    bool IsDamageSourceValid(DamageSource source, const WeaponBehaviour* weapon) const;
    bool IsDamageInfoValid(const DamageInfo& damageInfo) const;
    bool CountsWithoutBullet() const;
};
