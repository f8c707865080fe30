/*
 * Draws a particle system's random numbers with a small xorshift generator and registers the two
 * ends of a ParticleRange.
 */
#include "engine/particles/Particle.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"

#include <cmath>

namespace engine
{

void ParticleRange::Describe(TypeBuilder<ParticleRange>& type)
{
    type.Field("m_least", &ParticleRange::m_least).Field("m_most", &ParticleRange::m_most);
}

ParticleDice::ParticleDice()
{
    // Each default-made dice takes the next count as its seed, so systems differ from one another.
    static uint32_t made = 0;
    *this = ParticleDice(++made);
}

float ParticleDice::Value()
{
    // A state of 0 would stay 0 for good; the seeding constructor's | 1u rules it out.
    m_state ^= m_state << 13;
    m_state ^= m_state >> 17;
    m_state ^= m_state << 5;
    return static_cast<float>(m_state >> 8) / static_cast<float>(0xffffff);
}

Vector3 ParticleDice::Direction()
{
    const float height = Value() * 2.0f - 1.0f;
    const float around = Value() * 2.0f * Pi;
    // Even heights give even directions over the whole sphere.
    const float out = std::sqrt(1.0f - height * height);
    return {out * base::Cos(around), height, out * base::Sin(around)};
}

} // namespace engine
