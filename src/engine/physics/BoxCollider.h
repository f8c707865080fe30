#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

/// A box that turns and scales with its object.
class BoxCollider final : public Collider
{
    ENGINE_TYPE(BoxCollider, Collider)

public:
    const Vector3& Centre() const { return m_centre; }
    const Vector3& Size() const { return m_size; }
    void SetBox(const Vector3& centre, const Vector3& size);

protected:
    std::shared_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;

private:
    Vector3 m_centre; // in the object's space, like the size
    Vector3 m_size = Vector3::One();
};

} // namespace engine
