#include "player/PlayerLastChance.h"

#include "game/GameContext.h"
#include "player/PlayerDeath.h"

void PlayerLastChance::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerLastChance = this;
}

STAND_IN void PlayerLastChance::StartLastChance(ZombieBehaviour& zombie)
{
    GameContext::Instance()->PlayerDeath->BeginZombieDeath(&zombie, true);
}
