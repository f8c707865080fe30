/*
 * Compares the height at each physics step with the one before and detonates when it is lower.
 */
#include "weapons/projectiles/TopOfArcDetonateComponent.h"

#include "weapons/projectiles/ProjectileBehaviour.h"

#include <utility>

void TopOfArcDetonateComponent::OnPhysicsStep()
{
    const float oldYValue = std::exchange(m_yValue, Transform().Position().y);
    if (m_yValue < oldYValue)
        m_projectile->Detonate();
}
