#include "player/PlayerAttack.h"

#include "game/GameContext.h"
#include "player/input/PlayerInput.h"

void PlayerAttack::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerAttack = this;
}

void PlayerAttack::SetPlayerInput(PlayerInput* input)
{
    m_playerInput = input;
}
