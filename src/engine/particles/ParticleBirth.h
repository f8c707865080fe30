#pragma once

#include "engine/particles/Particle.h"

namespace engine
{

class Renderer;

/// Where a particle begins, and which way it flies.
struct ParticleBirth
{
    Vector3 position;
    Vector3 direction = Vector3::Forward();
};

/// In the system's own space.
ParticleBirth BirthIn(ParticleShape shape, const Vector3& size, float coneAngle, ParticleDice& dice);
/// In the world, on what the renderer shows as it stands now, each part of the surface as likely as any other.
ParticleBirth BirthOnSurface(Renderer& renderer, ParticleDice& dice);

} // namespace engine
