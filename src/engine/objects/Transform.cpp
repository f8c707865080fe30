/*
 * Stores each placement relative to the parent and works out world values from it on demand.
 * Setters write local values and call MarkMoved, which flags the object and all below it;
 * LocalToWorld rebuilds flagged matrices, parents first. So an object with a current matrix never
 * sits below an out-of-date one, which is what lets MarkMoved stop early. World setters convert
 * into the parent's space and end in the local ones.
 */
#include "engine/objects/Transform.h"

#include "engine/objects/SceneObject.h"

namespace engine
{

namespace
{

/// Divides by each scale; a flattened axis keeps the value instead of running off to infinity.
Vector3 Unscale(const Vector3& v, const Vector3& scale)
{
    // An axis with scale 0 gives 0: {6, 4, 2} by {2, 0, 1} becomes {3, 0, 2}.
    return {scale.x != 0.0f ? v.x / scale.x : 0.0f, scale.y != 0.0f ? v.y / scale.y : 0.0f,
            scale.z != 0.0f ? v.z / scale.z : 0.0f};
}

} // namespace

const Transform* Transform::Parent() const
{
    return m_object.m_parent ? &m_object.m_parent->m_transform : nullptr;
}

void Transform::SetLocalPosition(const Vector3& position)
{
    m_position = position;
    MarkMoved();
}

void Transform::SetLocalRotation(const Quaternion& rotation)
{
    m_rotation = rotation;
    MarkMoved();
}

void Transform::SetLocalScale(const Vector3& scale)
{
    m_scale = scale;
    MarkMoved();
}

void Transform::SetLocal(const Vector3& position, const Quaternion& rotation, const Vector3& scale)
{
    m_position = position;
    m_rotation = rotation;
    m_scale = scale;
    MarkMoved();
}

Vector3 Transform::Position() const
{
    const Matrix4& matrix = LocalToWorld();
    return {matrix.m[12], matrix.m[13], matrix.m[14]};
}

Quaternion Transform::Rotation() const
{
    Quaternion rotation = m_rotation;
    for (const Transform* parent = Parent(); parent; parent = parent->Parent())
        rotation = parent->m_rotation * rotation;
    return rotation;
}

Vector3 Transform::WorldScale() const
{
    Vector3 scale = m_scale;
    for (const Transform* parent = Parent(); parent; parent = parent->Parent())
        scale = scale * parent->m_scale;
    return scale;
}

void Transform::SetPosition(const Vector3& position)
{
    const Transform* parent = Parent();
    SetLocalPosition(parent ? parent->InverseTransformPoint(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation)
{
    const Transform* parent = Parent();
    // For unit quaternions the conjugate is the inverse, so this takes the parent's turn off the
    // left; normalising keeps rounding errors from building up.
    SetLocalRotation(parent ? (parent->Rotation().Conjugate() * rotation).Normalised() : rotation);
}

void Transform::SetPositionAndRotation(const Vector3& position, const Quaternion& rotation)
{
    SetPosition(position);
    SetRotation(rotation);
}

void Transform::Translate(const Vector3& by, Space space)
{
    SetPosition(Position() + (space == Space::Self ? Rotation() * by : by));
}

void Transform::Rotate(const Vector3& degrees, Space space)
{
    const Quaternion turn = Quaternion::Euler(degrees);
    // Multiplied on the right, the turn is about the object's own axes; on the left, about those
    // of the world.
    if (space == Space::Self)
        SetLocalRotation((m_rotation * turn).Normalised());
    else
        SetRotation((turn * Rotation()).Normalised());
}

void Transform::LookAt(const Vector3& point, const Vector3& up)
{
    SetRotation(Quaternion::LookRotation(point - Position(), up));
}

Vector3 Transform::InverseTransformPoint(const Vector3& world) const
{
    const Transform* parent = Parent();
    const Vector3 inParent = parent ? parent->InverseTransformPoint(world) : world;
    // Undoes the placement backwards: move, turn, scale. With position 1, no turn and scale 2, a 5
    // on that axis becomes (5 - 1) / 2 = 2.
    return Unscale(m_rotation.Conjugate() * (inParent - m_position), m_scale);
}

const Matrix4& Transform::LocalToWorld() const
{
    if (m_moved)
    {
        const Transform* parent = Parent();
        const Matrix4 local = Matrix4::TRS(m_position, m_rotation, m_scale);
        m_localToWorld = parent ? parent->LocalToWorld() * local : local;
        m_moved = false;
        ++m_version;
    }
    return m_localToWorld;
}

void Transform::MarkMoved()
{
    // What lies below an object that is out of date is out of date too, and its watchers know: no need to go on.
    if (m_moved)
        return;
    m_moved = true;
    // Two moves without a read of the matrix between them report once. Whoever takes the reports
    // must therefore read each placement, or later moves stay silent.
    if (m_object.m_watchMoves)
        m_object.ReportMove();
    for (SceneObject* child : m_object.m_children)
        child->m_transform.MarkMoved();
}

} // namespace engine
