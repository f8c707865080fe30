/*
 * Makes gibbing certain or impossible by distance from the sphere's centre; without a sphere the
 * base class decides.
 */
#include "weapons/explosions/GibbingByDistanceExplosion.h"

#include "engine/physics/SphereCollider.h"
#include "engine/types/TypeBuilder.h"

void GibbingByDistanceExplosion::Describe(engine::TypeBuilder<GibbingByDistanceExplosion>& type)
{
    type.Field("m_gibbingDistanceThreshold", &GibbingByDistanceExplosion::m_gibbingDistanceThreshold);
}

float GibbingByDistanceExplosion::GetGibChanceForTarget(const SceneObject& target) const
{
    if (!m_sphere)
        return Super::GetGibChanceForTarget(target);
    const float distance = engine::Distance(target.Transform().Position(), Transform().Position() + m_sphere->Centre());
    // A share of 0.1 and a radius of 5 put the limit at 0.5; exactly there the chance is already
    // 0.
    return distance < m_gibbingDistanceThreshold * m_sphere->Radius() ? 1.0f : 0.0f;
}
