/*
 * Turns the projectile to its velocity or to where the player faces, at launch and again in each
 * physics step.
 */
#include "weapons/projectiles/FaceForwardProjectileComponent.h"

#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"

void FaceForwardProjectileComponent::Describe(engine::TypeBuilder<FaceForwardProjectileComponent>& type)
{
    type.Field("m_physics", &FaceForwardProjectileComponent::m_physics)
        .Field("m_orientation", &FaceForwardProjectileComponent::m_orientation);
}

void FaceForwardProjectileComponent::FaceForward()
{
    // Following the velocity needs m_physics to be set; following the player does not touch it.
    const engine::Vector3 forward =
        m_orientation == ForwardOrientation::Velocity
            ? m_physics->Velocity()
            : GameContext::Instance()->PlayerMovement->GetPlayerOrientation() * engine::Vector3::Forward();
    // Replaces the whole rotation, so spin from elsewhere does not last.
    Transform().SetRotation(engine::Quaternion::LookRotation(forward));
}
