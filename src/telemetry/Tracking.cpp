#include "telemetry/Tracking.h"

#include "game/GameContext.h"

void Tracking::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->Tracking = this;
}
