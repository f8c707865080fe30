/*
 * Instantiates an explosion once and keeps it, with its base radius, for repeated use. Create
 * comes first; without an explosion Prepare returns null and Duration 0. Prepare only sets it up,
 * and the caller has to apply it.
 */
#include "weapons/projectiles/CarriedExplosion.h"

#include "engine/objects/Objects.h"
#include "weapons/explosions/Explosion.h"

Explosion* CarriedExplosion::Create(const engine::SceneObject* prefab)
{
    m_explosion = prefab ? engine::Instantiate(*prefab)->GetComponentInChildren<Explosion>() : nullptr;
    if (m_explosion)
        m_defaultRadius = m_explosion->BaseRadius();
    return m_explosion.get();
}

Explosion* CarriedExplosion::Prepare(const engine::Vector3& position, float radiusOverride) const
{
    if (!m_explosion)
        return nullptr;
    const float radius = radiusOverride != -1.0f ? radiusOverride : m_defaultRadius;
    m_explosion->SetRadiusOverride(radius);
    // Scales the particles with the radius: a default of 4 and an override of 6 give 1.5, and no
    // override gives 1.
    m_explosion->SetParticleSizeMultiplier(radius / m_defaultRadius);
    m_explosion->Transform().SetPosition(position);
    return m_explosion.get();
}

float CarriedExplosion::Duration() const
{
    return m_explosion ? m_explosion->Duration() : 0.0f;
}
