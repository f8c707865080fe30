#pragma once

#include "base/Enum.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Vector.h"
#include "engine/particles/Trail.h"
#include "engine/types/Type.h"

#include <cstdint>

namespace engine
{

/// Where particles are at home: what moves there carries them along.
enum class ParticleSpace
{
    Local,
    World,
    Object, // a given one
};
ENUM_NAMES(ParticleSpace, Local, World, Object)

/// Where they are born, and which way they fly.
enum class ParticleShape
{
    Cone,    // from a disc, forwards
    Sphere,  // outwards
    Box,     // forwards
    Surface, // of a mesh, away from it
};
ENUM_NAMES(ParticleShape, Cone, Sphere, Box, Surface)

/// Each particle gets its own value between these two.
struct ParticleRange
{
    ENGINE_RECORD(ParticleRange)

    float m_least = 0.0f;
    float m_most = 0.0f;

    ParticleRange() = default;
    ParticleRange(float least, float most) : m_least(least), m_most(most) {}
};

struct Particle
{
    Vector3 position; // in its space
    Vector3 velocity;
    float age = 0.0f;      // seconds
    float lifetime = 1.0f; // seconds
    float size = 1.0f;     // metres
    float turn = 0.0f;     // radians
    float spin = 0.0f;     // radians a second
    Vector3 axis;          // about which a mesh turns
    float shade = 0.0f;    // between the two start colours, 0 to 1
    float noise = 0.0f;
    Trail trail; // in the world
};

/// Random numbers of a particle system's own.
class ParticleDice
{
public:
    ParticleDice();
    explicit ParticleDice(uint32_t seed) : m_state(seed * 0x9e3779b1u | 1u) {}

    float Value(); // 0 to 1
    float In(const ParticleRange& range) { return Lerp(range.m_least, range.m_most, Value()); }
    Vector3 Direction();

private:
    uint32_t m_state;
};

} // namespace engine
