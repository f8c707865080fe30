/*
 * Turns a footstep of the animation into an event that carries the ground, its surface and whether
 * it was a step or a landing.
 */
#include "player/PlayerFootsteps.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"
#include "player/PlayerMovement.h"
#include "utils/Raycasts.h"

void PlayerFootsteps::Describe(engine::TypeBuilder<PlayerFootsteps>& type)
{
    type.Field("m_playerMovement", &PlayerFootsteps::m_playerMovement);
}

STAND_IN void PlayerFootsteps::OnStart() {} // no arms swing yet

void PlayerFootsteps::OnAnimationFootstep(bool isStep)
{
    engine::SceneObject* ground = nullptr;
    const std::string surface = Utils::GetTerrainPrimarySurface(m_playerMovement->Transform().Position(), &ground);
    // Where no surface is found the last one stays in use, so steps keep sounding; ground may then
    // be null for listeners.
    if (!surface.empty())
        m_currentFootstepSurface = surface;
    if (!m_playerMovement->IsOperatingMountedGun() && !m_currentFootstepSurface.empty())
        OnFootstep.Raise(ground, m_currentFootstepSurface, isStep);
}
