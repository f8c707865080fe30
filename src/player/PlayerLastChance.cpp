/*
 * Passes a zombie's grab straight on to PlayerDeath, and reports that nothing can save the player.
 */
#include "player/PlayerLastChance.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerDeath.h"

void PlayerLastChance::Describe(engine::TypeBuilder<PlayerLastChance>&) {}

void PlayerLastChance::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerLastChance = this;
}

/// Players lose it at once yet.
STAND_IN void PlayerLastChance::StartLastChance(ZombieBehaviour& zombie)
{
    // Needs the context and its PlayerDeath, both used untested, so call it only after
    // PlayerDeath::OnCreate has run.
    GameContext::Instance()->PlayerDeath->BeginZombieDeath(&zombie, true);
}

STAND_IN PlayerLastChance::Saves PlayerLastChance::LastChanceAvailable()
{
    // The defaults are three times false and a null weapon, so Any() is false.
    return {};
}
STAND_IN void PlayerLastChance::GiveNewShank() {}
STAND_IN void PlayerLastChance::UpdateHUDShankIcon() {}
STAND_IN void PlayerLastChance::SetPlayerActive(bool) {}
STAND_IN int PlayerLastChance::GetAnimIndex(int, const std::vector<int>&) const
{
    return 0;
}
STAND_IN bool PlayerLastChance::IsWBLifesaver() const
{
    return false;
}
STAND_IN engine::SceneObject* PlayerLastChance::ZombieAttackerGameobject() const
{
    return nullptr;
}
