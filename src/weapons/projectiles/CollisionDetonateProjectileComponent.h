#pragma once

#include "base/Enum.h"
#include "weapons/projectiles/ProjectileComponent.h"

#include <cstdint>
#include <optional>

/// Detonates on what it touches. Looks back along its way, as fast ones pass thin things between two steps.
class CollisionDetonateProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(CollisionDetonateProjectileComponent, ProjectileComponent)

public:
    enum class CollisonType : int32_t
    {
        Collison,
        Trigger, // never: volumes do not stop projectiles
        Both,
    };
    ENUM_NAMES_IN_CLASS(CollisonType, Collison, Trigger, Both)

    void OnReset() override { m_lastUpdatePosition.reset(); }
    void LaunchProjectile() override { m_lastUpdatePosition.reset(); }

protected:
    void OnContact(const engine::Contact& contact) override;
    void OnPhysicsStep() override;

private:
    void ProcessCollision(engine::SceneObject& object);

    uint32_t m_detonateLayers = 0;
    bool m_ignoreOwnTag = false; // looking back, it also minds what is tagged as it is itself
    CollisonType m_collisonType = CollisonType::Collison;
    bool m_targetOnly = false; // only zombies and what can be destroyed count
    std::optional<engine::Vector3> m_lastUpdatePosition;
};
