#include "weapons/impacts/EnemyShotImpactComponent.h"

#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/PlayerCollisionHandler.h"
#include "player/PlayerMovement.h"
#include "presentation/Audio.h"
#include "utils/random/RNGUtils.h"
#include "utils/scene/SceneExtensions.h"

#include <algorithm>
#include <cmath>

using engine::PhysicsHit;
using engine::Vector3;

namespace
{

constexpr float Range = 1000.0f; // metres

engine::Routine ReleaseLater(GameObjectPoolReference effect, float seconds)
{
    co_await engine::Seconds(seconds);
    effect.Dispose();
}

} // namespace

void EnemyShotImpactComponent::Describe(engine::TypeBuilder<EnemyShotImpactComponent>& type)
{
    using Self = EnemyShotImpactComponent;
    type.Field("m_impactEffects", &Self::m_impactEffects)
        .Field("m_impactSound", &Self::m_impactSound)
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
    m_impactEffects.Initialise(m_cooldown > 0.0f ? static_cast<int>(std::ceil(m_effectDuration / m_cooldown)) : 0);
}

void EnemyShotImpactComponent::TargetSelected(engine::SceneObject&, int)
{
    if (m_playOnHit)
        SpawnDirtImpact(Vector3::Up() * m_YOffsetOnHit);
}

void EnemyShotImpactComponent::SpawnDirtImpact(const Vector3& offset)
{
    const int hits = engine::Physics::CastRay(m_hitResults, Transform().Position() + offset * m_minRange,
                                              Transform().Forward(), Range, m_hitLayer | m_avoidLayer);
    if (hits == 0)
        return;
    const PhysicsHit& hit = ClosestRay(hits);
    const engine::SceneObject* struck = hit.Object();
    if (!struck || ExtensionMethods::ContainsLayer(m_avoidLayer, struck->Layer()))
        return;
    if (auto* player = struck->GetComponent<PlayerCollisionHandler>())
        player->OnImpact(ImpactMaterial::WeightType::Heavy);
    PlaceEffect(hit);
    PlayAudioEffect();
    m_currentCooldown = m_cooldown;
}

const PhysicsHit& EnemyShotImpactComponent::ClosestRay(int numHits) const
{
    return *std::min_element(m_hitResults.begin(), m_hitResults.begin() + numHits,
                             [](const PhysicsHit& a, const PhysicsHit& b) { return a.distance < b.distance; });
}

void EnemyShotImpactComponent::PlaceEffect(const PhysicsHit& hit)
{
    const GameObjectPoolReference effect = m_impactEffects.AllocateGameObject();
    if (!effect.IsValid())
        return;
    engine::Transform& place = effect.Instance()->Transform();
    place.SetPositionAndRotation(hit.point, engine::Quaternion::FromTo(Vector3::Up(), hit.normal));
    place.SetLocalScale(Vector3::One() * RNGUtils::Range(m_lowestDirtImpactSize, m_highestDirtImpactSize));
    // The shooter may be left behind before that.
    GameContext::Instance()->WorldManager->StartRoutine(ReleaseLater(effect, m_effectDuration));
}

void EnemyShotImpactComponent::PlayAudioEffect() const
{
    if (m_impactSound != ImpactSound::None)
        Audio::PlaySoundEvent(m_impactSound == ImpactSound::Metal ? Audio::ShotImpactMetal : Audio::ShotImpactDirt,
                              GameContext::Instance()->PlayerMovement->GetObject());
}
