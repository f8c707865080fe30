/*
 * Listens to the footsteps of the animation, looks up the surface under the player at each, and
 * passes it on through OnFootstep.
 */
#include "player/running/PlayerFootsteps.h"

#include "engine/types/TypeBuilder.h"
#include "game/world/Raycasts.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"

void PlayerFootsteps::Describe(engine::TypeBuilder<PlayerFootsteps>& type)
{
    type.Field("m_playerMovement", &PlayerFootsteps::m_playerMovement)
        .Field("m_playerAnimation", &PlayerFootsteps::m_playerAnimation);
}

void PlayerFootsteps::OnStart()
{
    m_playerAnimation->OnFootstep.Add(this, &PlayerFootsteps::OnAnimationFootstep);
}

void PlayerFootsteps::OnAnimationFootstep(bool isStep)
{
    engine::SceneObject* ground = nullptr;
    const std::string surface = Utils::GetTerrainPrimarySurface(m_playerMovement->Transform().Position(), &ground);
    // An empty result leaves the surface found last, so such a step still raises the event; before
    // the first find it raises none.
    if (!surface.empty())
        m_currentFootstepSurface = surface;
    if (!m_playerMovement->IsOperatingMountedGun() && !m_currentFootstepSurface.empty())
        OnFootstep.Raise(ground, m_currentFootstepSurface, isStep);
}
