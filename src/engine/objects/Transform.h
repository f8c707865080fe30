#pragma once

#include "engine/maths/Matrix.h"
#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"

#include <cstdint>

namespace engine
{

class SceneObject;

/// Where a scene object stands: its own placement below its parent, and what that makes in the world.
class Transform
{
public:
    const Vector3& LocalPosition() const { return m_position; }
    const Quaternion& LocalRotation() const { return m_rotation; }
    const Vector3& LocalScale() const { return m_scale; }
    Vector3 LocalEulerAngles() const { return m_rotation.EulerAngles(); }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalEulerAngles(const Vector3& degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }
    void SetLocalScale(const Vector3& scale);
    void SetLocal(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
    /// The product of all scales above; exact while no parent is both turned and unevenly scaled.
    Vector3 WorldScale() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetEulerAngles(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }
    void SetPositionAndRotation(const Vector3& position, const Quaternion& rotation);

    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
    Vector3 Right() const { return Rotation() * Vector3::Right(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }

    enum class Space
    {
        World,
        Self,
    };
    void Translate(const Vector3& by, Space space = Space::Self);
    void Rotate(const Vector3& degrees, Space space = Space::Self);
    void LookAt(const Vector3& point, const Vector3& up = Vector3::Up());

    const Matrix4& LocalToWorld() const;
    Matrix4 WorldToLocal() const { return LocalToWorld().Inverse(); }
    Vector3 TransformPoint(const Vector3& local) const { return LocalToWorld().TransformPoint(local); }
    Vector3 InverseTransformPoint(const Vector3& world) const;
    /// Turned only, not scaled.
    Vector3 InverseTransformDirection(const Vector3& world) const { return Rotation().Conjugate() * world; }

    /// Rises whenever the world placement was computed anew: for those that keep a copy of it.
    uint32_t Version() const
    {
        LocalToWorld();
        return m_version;
    }

private:
    friend class SceneObject;
    friend class ObjectCopier;

    explicit Transform(SceneObject& object) : m_object(object) {}
    void MarkMoved();
    const Transform* Parent() const;

    SceneObject& m_object;
    Vector3 m_position;
    Quaternion m_rotation;
    Vector3 m_scale = Vector3::One();
    mutable Matrix4 m_localToWorld;
    mutable uint32_t m_version = 0;
    mutable bool m_moved = true; // the world matrix is out of date; so are those of all objects below
};

} // namespace engine
