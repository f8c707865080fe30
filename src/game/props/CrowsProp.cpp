/*
 * Seats a flock when the prop is handed out and scares it off once the player is near. OnActivated
 * resets the state for each use; OnUpdate then settles the landing spots on the ground and watches
 * the distance until Trigger has run.
 */
#include "game/props/CrowsProp.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/props/Flock.h"
#include "game/world/Raycasts.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"

void CrowsProp::Describe(engine::TypeBuilder<CrowsProp>& type)
{
    type.Field("m_flockController", &CrowsProp::m_flockController)
        .Field("m_scareDistance", &CrowsProp::m_scareDistance)
        .Field("m_maxDistanceAudioTrigger", &CrowsProp::m_maxDistanceAudioTrigger)
        .Field("m_numCrows", &CrowsProp::m_numCrows)
        .Field("m_raycastLandingPositions", &CrowsProp::m_raycastLandingPositions)
        .Method("Trigger", &CrowsProp::Trigger);
}

void CrowsProp::OnActivated()
{
    m_flockController->Land(m_numCrows);
    m_triggered = false;
    m_raycastNeeded = m_raycastLandingPositions;
}

void CrowsProp::OnUpdate()
{
    // Tried again on each update until ground is found below all the spots.
    if (m_raycastNeeded)
        m_raycastNeeded = !PutLandingSpotsOnGround();
    if (!m_triggered && DistanceToPlayer() <= m_scareDistance)
        Trigger();
}

void CrowsProp::Trigger()
{
    // The limit is for the sound alone: with the default of 100, a Trigger called from 120 away is
    // silent, but the crows still fly.
    if (DistanceToPlayer() < m_maxDistanceAudioTrigger)
        Audio::PlaySoundEvent(Audio::BirdsFlyingAwayAtmos, GetObject());
    m_triggered = true;
    m_flockController->ScareAll();
}

bool CrowsProp::PutLandingSpotsOnGround() const
{
    constexpr float AboveAll = 100.0f;
    for (const auto& spot : m_flockController->LandingSpots())
    {
        const engine::Vector3 place = spot->Transform().Position();
        bool hitGround = false;
        const engine::Vector3 ground = Utils::RaycastToGround({place.x, AboveAll, place.z}, true, hitGround);
        // Spots already moved stay where they are and are cast again on the next try.
        if (!hitGround)
            return false;
        spot->Transform().SetPosition(ground);
    }
    return true;
}

float CrowsProp::DistanceToPlayer() const
{
    // Measured in a straight line, so height counts too.
    return engine::Distance(GameContext::Instance()->PlayerMovement->Transform().Position(), Transform().Position());
}
