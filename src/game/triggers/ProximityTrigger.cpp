/*
 * Draws a distance when the base's chance comes up, then triggers once the player is within it.
 * Squares are compared, which saves the root.
 */
#include "game/triggers/ProximityTrigger.h"

#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"

void ProximityTrigger::Describe(engine::TypeBuilder<ProximityTrigger>& type)
{
    type.Field("m_distance", &ProximityTrigger::m_distance)
        .Field("m_distanceVariance", &ProximityTrigger::m_distanceVariance);
}

void ProximityTrigger::Init()
{
    // With 40 and a variance of 10 it lies between 35 and 45.
    const float distance = m_distance + engine::Random::Range(-m_distanceVariance / 2.0f, m_distanceVariance / 2.0f);
    m_modifiedDistanceSq = distance * distance;
}

void ProximityTrigger::OnUpdate()
{
    // Goes first because it may call Init, which sets the distance compared below.
    EventTrigger::OnUpdate();
    const engine::Vector3 player = GameContext::Instance()->PlayerMovement->Transform().Position();
    if ((player - Transform().Position()).LengthSquared() <= m_modifiedDistanceSq)
        Trigger();
}
