#pragma once

#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class ParticleSystem;
}

/// On an effect: the particle systems that play together.
class ParticleGroup : public engine::Component
{
    ENGINE_TYPE(ParticleGroup, engine::Component)

public:
    using Systems = std::vector<engine::Ref<engine::ParticleSystem>>;

    const Systems& Particles() const { return particles; }
    void RemoveSystemsOn(const engine::SceneObject& object);
    /// From the beginning; a looping effect goes on.
    void Reset();
    /// What a looping effect has emitted already finishes.
    void Stop();
    void SetEmissionRate(float rate); // particles a second

private:
    Systems particles;
    bool looping = false;         // others are switched off and on as a whole
    bool resetAfterPause = false; // content may say so; all effects simply stand still in a pause
};
