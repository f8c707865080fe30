#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <string>

namespace engine
{
class ParticleSystem;
}

/// Shows an effect while its object stands on a certain ground: ripples around whoever wades, dust on sand.
class TerrainSurfaceEffect : public engine::Component
{
    ENGINE_TYPE(TerrainSurfaceEffect, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Vector3 SpawnPosition() const;

    std::string m_surfaceTexture;
    uint32_t m_spawnOnLayer = 0; // what the effect lies on; none: it is where the object is
    engine::Ref<engine::ParticleSystem> m_particleSystem;
};
