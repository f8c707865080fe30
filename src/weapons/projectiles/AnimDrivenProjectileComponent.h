#pragma once

#include "engine/maths/Curve.h"
#include "weapons/projectiles/ProjectileComponent.h"

/// Flies along a drawn arc to where its target stood at the launch. Something else has to set it off.
class AnimDrivenProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(AnimDrivenProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectileAtTarget(engine::SceneObject* target) override;

private:
    engine::Routine Fly(engine::Vector3 start, engine::Vector3 end);

    engine::Curve m_animCurve;     // metres above the straight line, over the flight from 0 to 1
    float m_flightDuration = 0.0f; // seconds
};
