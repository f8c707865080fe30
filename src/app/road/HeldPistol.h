#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"

namespace engine
{
class Camera;
class ClipPlayer;
class ParticleSystem;
} // namespace engine

namespace road
{

/// The pistol in the player's hands: follows the pointer, and fires where it points.
class HeldPistol final : public engine::Component
{
    ENGINE_TYPE(HeldPistol, engine::Component)

public:
    void Fire();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ray Aim() const;
    void Follow();
    void Strike(const engine::Ray& aim);
    engine::Routine Flash();

    engine::Ref<engine::Camera> m_eyes;
    engine::Ref<engine::SceneObject> m_flash;
    engine::Ref<engine::ParticleSystem> m_smoke;
    engine::Ref<engine::ParticleSystem> m_drops; // where one of the dead was hit
    engine::Ref<engine::ParticleSystem> m_dust;  // where only the road was
    float m_betweenShots = 0.16f;                // seconds

    engine::Ref<engine::ClipPlayer> m_animation;
    float m_lastShot = -1.0f; // game time
};

} // namespace road
