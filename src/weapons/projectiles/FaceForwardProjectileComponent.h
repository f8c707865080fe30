/*
 * Declares a component that sets its rotation anew at launch and in physics steps, from a source
 * chosen in its settings.
 */
#pragma once

#include "base/Enum.h"
#include "weapons/projectiles/ProjectileComponent.h"

#include <cstdint>

namespace engine
{
class Rigidbody;
}

/// Keeps the tip in front.
class FaceForwardProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(FaceForwardProjectileComponent, ProjectileComponent)

public:
    enum class ForwardOrientation : int32_t
    {
        Velocity,
        PlayerForward,
    };
    ENUM_NAMES_IN_CLASS(ForwardOrientation, Velocity, PlayerForward)

    void LaunchProjectile() override { FaceForward(); }

protected:
    // Repeated because gravity or a bounce can change the velocity after launch.
    void OnPhysicsStep() override { FaceForward(); }

private:
    void FaceForward();

    // Read when the orientation is Velocity.
    engine::Ref<engine::Rigidbody> m_physics;
    ForwardOrientation m_orientation = ForwardOrientation::Velocity;
};
