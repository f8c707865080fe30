/*
 * Answers questions about the state of the run from the managers in GameContext, and keeps nothing
 * itself. The first two answer false when there is no game.
 */
#include "game/RunState.h"

#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "ui/hud/UIHUD.h"

bool Utils::IsPlayerActive()
{
    const auto game = GameContext::Instance();
    // The order matters: the context and GameModeManager are tested before anything is read
    // through them. The managers after them are expected to be there.
    return game && game->GameModeManager && !game->GameModeManager->m_runCompleted && game->WorldManager->m_loaded &&
           game->PlayerDeath->IsAlive() && !game->PlayerLastChance->IsShanking() &&
           !game->CutsceneManager->IsPlayingCutscene();
}

bool Utils::IsRunPaused()
{
    const auto game = GameContext::Instance();
    return game && game->HUD && game->HUD->IsPaused();
}

ZombieAnimationOverrides Utils::GetZombieStandUpOverride()
{
    // Nothing is tested here, so call it only while a level's header is set.
    return GameContext::Instance()->WorldManager->m_levelDefinitionHeader->m_zombieStandUpOverride;
}
