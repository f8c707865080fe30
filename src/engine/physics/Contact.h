#pragma once

#include "engine/maths/Vector.h"

#include <span>

namespace engine
{

class Collider;
class SceneObject;

struct ContactPoint
{
    Vector3 point;
    Vector3 normal; // from the other collider towards the own
};

/// Two solid colliders began to touch, as one of the two sides sees it. Valid during the callback.
class Contact
{
public:
    Contact(Collider& own, Collider& other, std::span<const ContactPoint> points, const Vector3& relativeVelocity)
        : own(own), other(other), points(points), relativeVelocity(relativeVelocity)
    {}

    Collider& own;
    Collider& other;
    std::span<const ContactPoint> points; // one at least
    Vector3 relativeVelocity;             // the own side's before the hit, less the other's: into it in a frontal hit

    SceneObject* OtherObject() const;
};

/// A character capsule ran into something while it moved; once for each collider and move.
class CapsuleContact
{
public:
    CapsuleContact(Collider& other, const Vector3& normal, const Vector3& moveDirection)
        : other(other), normal(normal), moveDirection(moveDirection)
    {}

    Collider& other;
    Vector3 normal;        // towards the capsule
    Vector3 moveDirection; // length 1: where the capsule was heading

    SceneObject* OtherObject() const;
};

} // namespace engine
