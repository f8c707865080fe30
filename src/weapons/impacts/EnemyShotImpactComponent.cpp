/*
 * Turns each announced target into one ray along the shooter's forward direction and shows an
 * impact on the nearest thing it strikes. The target itself is ignored; only the moment of the
 * call matters. Init sizes the effect pool from the duration of an effect and the pause between
 * shots. Sound, effect and the player's reaction all depend on the same hit.
 */
#include "weapons/impacts/EnemyShotImpactComponent.h"

#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "utils/random/RNGUtils.h"
#include "utils/scene/SceneExtensions.h"

#include <algorithm>
#include <cmath>

using engine::PhysicsHit;
using engine::Vector3;

namespace
{

constexpr float Range = 1000.0f; // metres

} // namespace

void EnemyShotImpactComponent::Describe(engine::TypeBuilder<EnemyShotImpactComponent>& type)
{
    using Self = EnemyShotImpactComponent;
    // The first two live inside m_impact, so they are reached through two member pointers and
    // appear in the data as if they were fields of this class.
    type.Field("m_impactEffects", &Self::m_impact, &ShotImpactComponent::Surface::m_impactEffects)
        .Field("m_impactSound", &Self::m_impact, &ShotImpactComponent::Surface::m_impactSound)
        .Field("m_cooldown", &Self::m_cooldown)
        .Field("m_effectDuration", &Self::m_effectDuration)
        .Field("m_lowestDirtImpactSize", &Self::m_lowestDirtImpactSize)
        .Field("m_highestDirtImpactSize", &Self::m_highestDirtImpactSize)
        .Field("m_playOnHit", &Self::m_playOnHit)
        .Field("m_YOffsetOnHit", &Self::m_YOffsetOnHit)
        .Field("m_minRange", &Self::m_minRange)
        .Field("m_hitLayer", &Self::m_hitLayer)
        .Field("m_avoidLayer", &Self::m_avoidLayer);
}

void EnemyShotImpactComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Enough effects for those that overlap: 2 seconds each with a shot every 0.5 make 4, and with
    // one every 0.3 the 6.67 is rounded up to 7. The check also keeps a zero cooldown out of the
    // division.
    m_impact.m_impactEffects.Initialise(m_cooldown > 0.0f ? static_cast<int>(std::ceil(m_effectDuration / m_cooldown))
                                                          : 0);
}

void EnemyShotImpactComponent::TargetSelected(engine::SceneObject&, int)
{
    if (m_playOnHit)
        SpawnDirtImpact(Vector3::Up() * m_YOffsetOnHit);
}

void EnemyShotImpactComponent::SpawnDirtImpact(const Vector3& offset)
{
    // The offset is scaled by the minimum range: 0.5 up times 2 starts the ray 1 metre higher, and
    // times 0 at the shooter itself. Avoided layers are part of the mask so that they can block
    // what lies behind them.
    const int hits = engine::Physics::CastRay(m_hitResults, Transform().Position() + offset * m_minRange,
                                              Transform().Forward(), Range, m_hitLayer | m_avoidLayer);
    // ClosestRay needs at least one hit, as it dereferences the smallest element.
    if (hits == 0)
        return;
    const PhysicsHit& hit = ClosestRay(hits);
    const engine::SceneObject* struck = hit.Object();
    // Checked on the nearest hit only, so an avoided object behind the struck one changes nothing.
    if (!struck || ExtensionMethods::ContainsLayer(m_avoidLayer, struck->Layer()))
        return;
    if (auto* player = struck->GetComponent<PlayerCollisionHandler>())
        player->OnImpact(ImpactMaterial::WeightType::Heavy);
    m_impact.ShowEffect(hit, RNGUtils::Range(m_lowestDirtImpactSize, m_highestDirtImpactSize), m_effectDuration);
    // Played on the player's object and not at the point of impact, which may be far away.
    m_impact.PlaySound(GameContext::Instance()->PlayerMovement->GetObject());
}

// Picks by distance and doesn't count on the order of the results. Only the first numHits entries
// belong to this ray; the rest may be left from an earlier one. The reference is good until the
// next cast writes to the array.
const PhysicsHit& EnemyShotImpactComponent::ClosestRay(int numHits) const
{
    return *std::min_element(m_hitResults.begin(), m_hitResults.begin() + numHits,
                             [](const PhysicsHit& a, const PhysicsHit& b) { return a.distance < b.distance; });
}
