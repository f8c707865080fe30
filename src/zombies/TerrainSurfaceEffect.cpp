/*
 * Compares the ground under the object with one surface name in each update, switches the particle
 * system's object on or off accordingly, and while it is on moves it to the object or onto the
 * chosen layers.
 */
#include "zombies/TerrainSurfaceEffect.h"

#include "engine/objects/SceneObject.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Raycasts.h"

using engine::Vector3;

namespace
{
constexpr float ProbeHeight = 5.0f; // metres: water may stand above the object
// Counted from the raised start, so the ray ends 25 metres below the object.
constexpr float ProbeLength = 30.0f;
} // namespace

void TerrainSurfaceEffect::Describe(engine::TypeBuilder<TerrainSurfaceEffect>& type)
{
    type.Field("m_surfaceTexture", &TerrainSurfaceEffect::m_surfaceTexture)
        .Field("m_spawnOnLayer", &TerrainSurfaceEffect::m_spawnOnLayer)
        .Field("m_particleSystem", &TerrainSurfaceEffect::m_particleSystem);
}

void TerrainSurfaceEffect::OnUpdate()
{
    const std::string surface = Utils::GetTerrainPrimarySurface(Transform().Position());
    // Where no surface is found nothing matches, even if m_surfaceTexture was left empty.
    const bool matches = !surface.empty() && surface == m_surfaceTexture;
    m_particleSystem->GetObject()->SetActive(matches);
    if (matches)
        m_particleSystem->Transform().SetPosition(SpawnPosition());
}

Vector3 TerrainSurfaceEffect::SpawnPosition() const
{
    const Vector3 own = Transform().Position();
    if (m_spawnOnLayer == 0)
        return own;
    const auto hit =
        engine::Physics::CastRay(own + Vector3::Up() * ProbeHeight, -Vector3::Up(), ProbeLength, m_spawnOnLayer);
    // If the ray meets nothing, the effect stays at the object's own place.
    return hit ? hit->point : own;
}
