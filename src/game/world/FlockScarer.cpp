/*
 * Calls ScareAll in each update while the player is nearer along z than the set distance. Sideways
 * distance plays no part, and a player who has passed gives a negative difference.
 */
#include "game/world/FlockScarer.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Flock.h"
#include "player/PlayerMovement.h"

void FlockScarer::Describe(engine::TypeBuilder<FlockScarer>& type)
{
    type.Field("landingSpotController", &FlockScarer::landingSpotController)
        .Field("scareDistance", &FlockScarer::scareDistance);
}

void FlockScarer::OnUpdate()
{
    const float player = GameContext::Instance()->PlayerMovement->Transform().Position().z;
    if (Transform().Position().z - player < scareDistance)
        landingSpotController->ScareAll();
}
