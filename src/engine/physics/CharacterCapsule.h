#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

/// An upright capsule that walks: moved by displacements, it slides along what stands in its way, climbs low steps and
/// gentle slopes, and slides off steep ones. It is a collider of its own: triggers notice it, bodies bump into it.
/// Switched off, it neither moves nor is seen.
class CharacterCapsule final : public Collider
{
    ENGINE_TYPE(CharacterCapsule, Collider)

public:
    /// Moves the object at once, and reports each collider that it ran into to its components' OnCapsuleContact before
    /// the call returns.
    void Move(const Vector3& displacement);
    /// Whether it stood on ground after the last move.
    bool Grounded() const { return m_grounded; }

    void SetCapsule(const Vector3& centre, float radius, float height);

protected:
    std::shared_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;

private:
    friend class CapsuleMove;

    Vector3 m_centre = {0.0f, 1.0f, 0.0f};
    float m_radius = 0.4f;
    float m_height = 2.0f;         // with both ends
    float m_stepHeight = 0.3f;     // steps up to this are walked over
    float m_steepestSlope = 50.0f; // degrees
    bool m_grounded = false;
};

} // namespace engine
