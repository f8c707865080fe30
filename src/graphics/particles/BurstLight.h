#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Light;
class ParticleSystem;
} // namespace engine

/// Beside a light and a burst of particles: the light is brightest when they burst, and dies away over the duration of
/// their system.
class BurstLight : public engine::Component
{
    ENGINE_TYPE_PLAIN(BurstLight, engine::Component)

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Ref<engine::Light> m_light;
    engine::Ref<engine::ParticleSystem> m_particles;
    float m_brightest = 0.0f;
};
