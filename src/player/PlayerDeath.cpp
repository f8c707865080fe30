/*
 * Holds the settings and the last result of the player's death, and makes the component reachable
 * through GameContext for others such as PlayerLastChance. The calls that begin a death change no
 * state here, and those that spawn a zombie return null.
 */
#include "player/PlayerDeath.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"

// One result for all instances, so it stays readable after the component that belonged to it is
// gone.
PlayerDeath::DeathResult PlayerDeath::s_lastDeathResult;

void PlayerDeath::Describe(engine::TypeBuilder<PlayerDeath>& type)
{
    // This name lacks the prefix of its member; content looks for it in exactly this form.
    type.Field("deathFadeDelay", &PlayerDeath::m_deathFadeDelay)
        .Field("m_skipButtonDelay", &PlayerDeath::m_skipButtonDelay)
        .Method("SkipDeathOnClick", &PlayerDeath::SkipDeathOnClick);
}

void PlayerDeath::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerDeath = this;
}

STAND_IN void PlayerDeath::OnStart() {}
STAND_IN float PlayerDeath::DeathFadeDelay() const
{
    return m_deathFadeDelay;
}
STAND_IN void PlayerDeath::BeginPlayerDeath(PlayerDeathType, ZombieBehaviour*, int) {}
STAND_IN void PlayerDeath::BeginZombieDeath(ZombieBehaviour*, bool, int) {}
STAND_IN void PlayerDeath::BeginFlatWallDeath() {}
STAND_IN ZombieBehaviour* PlayerDeath::SpawnDeathZombie(int, int, bool)
{
    return nullptr;
}
STAND_IN ZombieBehaviour* PlayerDeath::SpawnDeathZombie(const ZombieBehaviour&, int, int)
{
    return nullptr;
}
STAND_IN bool PlayerDeath::KillAnimExists(const ZombieBehaviour&, const ZombieManager&, int, int, bool) const
{
    return false;
}
STAND_IN void PlayerDeath::SkipDeathOnClick() {}
STAND_IN void PlayerDeath::OnTimeout() {}
