#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

/// Detonates when it begins to fall.
class TopOfArcDetonateComponent : public ProjectileComponent
{
    ENGINE_TYPE_PLAIN(TopOfArcDetonateComponent, ProjectileComponent)

public:
    void OnReset() override { m_yValue = 0.0f; }

protected:
    void OnPhysicsStep() override;

private:
    float m_yValue = 0.0f; // its height at the last step
};
