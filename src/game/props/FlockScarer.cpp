/*
 * Compares positions along Z each frame and scares the flock when the player is nearer than
 * scareDistance.
 */
#include "game/props/FlockScarer.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/props/Flock.h"
#include "player/running/PlayerMovement.h"

void FlockScarer::Describe(engine::TypeBuilder<FlockScarer>& type)
{
    type.Field("landingSpotController", &FlockScarer::landingSpotController)
        .Field("player", &FlockScarer::player)
        .Field("scareDistance", &FlockScarer::scareDistance);
}

void FlockScarer::OnCreate()
{
    if (!player)
        player = GameContext::Instance()->PlayerMovement->GetObject();
}

void FlockScarer::OnUpdate()
{
    // Stays true once the player has passed, as the difference turns negative; ScareAll ignores
    // repeats while the birds are away.
    if (Transform().Position().z - player->Transform().Position().z < scareDistance)
        landingSpotController->ScareAll();
}
