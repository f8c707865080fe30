#pragma once

#include "engine/objects/Component.h"
#include "game/triggers/PropCollisionType.h"

/// Tells the game when something ran into its prop, and whether fully or only past it.
class PropCollisionTrigger : public engine::Component
{
    ENGINE_TYPE_PLAIN(PropCollisionTrigger, engine::Component)

public:
    static constexpr float MinHitAngle = 60.0f; // degrees; from there on it is a graze

    static PropCollisionType GetCollisionType(const engine::Vector3& normal, const engine::Vector3& direction);
    static PropCollisionType GetCollisionType(const engine::Contact& contact);
    /// Without a contact it was met fully.
    static PropCollisionType GetCollisionType(const engine::CapsuleContact* contact);

    /// `collidedWith` touched this part of the prop.
    void HandleCollision(engine::SceneObject& collidedWith, engine::SceneObject& part, PropCollisionType type);
    void HandleCollision(engine::SceneObject& collidedWith, engine::SceneObject& part,
                         const engine::CapsuleContact* contact);

protected:
    void OnContact(const engine::Contact& contact) override;
};
