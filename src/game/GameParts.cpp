#include "game/GameParts.h"

#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "ui/UIManager.h"

PlayerProfile& Game::Profile()
{
    return *GameContext::Instance()->PlayerProfile;
}

UIManager& Game::UI()
{
    return *GameContext::Instance()->UIManager;
}

SurvivalEventManager& Game::Events()
{
    return *GameContext::Instance()->SurvivalEventManager;
}
