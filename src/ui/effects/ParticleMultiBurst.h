#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class ParticleSystem;
}

/// Lets a clip set off sparks and smoke, each at its moment.
class ParticleMultiBurst : public engine::Component
{
    ENGINE_TYPE(ParticleMultiBurst, engine::Component)

public:
    void PlaySparkParticles();
    void PlaySmokeParticles();

private:
    engine::Ref<engine::ParticleSystem> sparkParticles;
    engine::Ref<engine::ParticleSystem> smokeParticles;
};
