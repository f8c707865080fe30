#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"

namespace engine
{
class SceneObject;
}
class Explosion;

/// A projectile's own copy of an explosion, which it sets off at each of its detonations.
class CarriedExplosion
{
public:
    /// None when the template holds no explosion.
    Explosion* Create(const engine::SceneObject* prefab);
    bool IsCreated() const { return static_cast<bool>(m_explosion); }

    /// Brings it to the place and to this radius, its particles too; −1 is the radius that it came with.
    Explosion* Prepare(const engine::Vector3& position, float radiusOverride) const;
    float Duration() const; // seconds

private:
    engine::Ref<Explosion> m_explosion;
    float m_defaultRadius = 1.0f; // metres
};
