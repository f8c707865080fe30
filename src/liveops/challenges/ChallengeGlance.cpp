#include "liveops/challenges/ChallengeGlance.h"

#include "game/GameContext.h"
#include "player/dying/PlayerLastChance.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieDamage.h"

void ChallengeGlance::Subscribe()
{
    Challenge::Subscribe();
    const auto game = GameContext::Instance();
    Listen(game->ZombieDamage, &ZombieDamage::OnZombieKilledByLastChanceWeapon,
           &ChallengeGlance::OnZombieKilledByLastChanceWeapon);
    Listen(game->ZombieDamage, &ZombieDamage::OnZombieKilledByLifeSaverCompanion,
           &ChallengeGlance::OnZombieKilledByLifeSaverCompanion);
    Listen(game->PlayerLastChance, &PlayerLastChance::OnShankUsed, &ChallengeGlance::OnZombieShanked);
}

void ChallengeGlance::OnPlayerStumble(float direction, ZombieBehaviour* zombie, int force)
{
    Challenge::OnPlayerStumble(direction, zombie, force);
    const bool isTarget =
        m_challengeDefinition.m_target != Target::ZOMBIE || (zombie && IsZombieValid(zombie->GetObject()));
    if (isTarget && IsWeaponValid(EquippedWeapon(), DamageSource::WEAPON))
        IncrementProgress(1);
}
