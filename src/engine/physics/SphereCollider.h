#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

/// A ball. The largest of the object's scales counts.
class SphereCollider final : public Collider
{
    ENGINE_TYPE(SphereCollider, Collider)

public:
    const Vector3& Centre() const { return m_centre; }
    float Radius() const { return m_radius; }
    void SetSphere(const Vector3& centre, float radius);

protected:
    std::shared_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;

private:
    Vector3 m_centre;
    float m_radius = 0.5f;
};

} // namespace engine
