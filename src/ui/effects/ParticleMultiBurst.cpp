/*
 * Starts one of two particle systems per call, so that each burst can be timed by itself; both
 * methods are registered by name in Describe, and both references must be set, as neither is
 * checked.
 */
#include "ui/effects/ParticleMultiBurst.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/types/TypeBuilder.h"

void ParticleMultiBurst::Describe(engine::TypeBuilder<ParticleMultiBurst>& type)
{
    type.Field("sparkParticles", &ParticleMultiBurst::sparkParticles)
        .Field("smokeParticles", &ParticleMultiBurst::smokeParticles)
        .Method("PlaySparkParticles", &ParticleMultiBurst::PlaySparkParticles)
        .Method("PlaySmokeParticles", &ParticleMultiBurst::PlaySmokeParticles);
}

void ParticleMultiBurst::PlaySparkParticles()
{
    sparkParticles->Play();
}

void ParticleMultiBurst::PlaySmokeParticles()
{
    smokeParticles->Play();
}
