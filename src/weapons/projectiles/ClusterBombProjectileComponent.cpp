/*
 * Init creates the burst and fills the bomblet pool, and both have to exist before the detonation.
 * ChooseLoad turns the weapon's level into a number of bomblets and a disc radius.
 * ProjectileDetonated then applies the burst and calls FireBomblet once per bomblet, each with its
 * own random point on the disc.
 */
#include "weapons/projectiles/ClusterBombProjectileComponent.h"

#include "engine/maths/Numbers.h"
#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "utils/random/RNGUtils.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/explosions/Explosion.h"
#include "weapons/projectiles/ExplosiveProjectileComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

#include <cmath>

using engine::Vector3;

void ClusterBombProjectileComponent::Describe(engine::TypeBuilder<ClusterBombProjectileComponent>& type)
{
    using Self = ClusterBombProjectileComponent;
    type.Field("m_minNumberBomblets", &Self::m_minNumberBomblets)
        .Field("m_maxNumberBomblets", &Self::m_maxNumberBomblets)
        .Field("m_minBombletsSpawnSpread", &Self::m_minBombletsSpawnSpread)
        .Field("m_maxBombletsSpawnSpread", &Self::m_maxBombletsSpawnSpread)
        .Field("m_targetHeight", &Self::m_targetHeight)
        .Field("m_sizeOfBombletPrefabPool", &Self::m_sizeOfBombletPrefabPool)
        .Field("m_bombletePool", &Self::m_bombletePool)
        .Field("m_bombletFiringExplosionPrefab", &Self::m_bombletFiringExplosionPrefab)
        .Field("m_radiusOverride", &Self::m_radiusOverride);
}

void ClusterBombProjectileComponent::Init(ProjectileBehaviour& projectile)
{
    Super::Init(projectile);
    m_bombletFiringExplosion.Create(m_bombletFiringExplosionPrefab.get());
    m_bombletePool.Initialise(m_sizeOfBombletPrefabPool);
}

void ClusterBombProjectileComponent::ChooseLoad()
{
    // Both OnStart and the detonation come here, and the first call decides. The load then stays
    // for the object's life, even if the weapon's level changes later.
    if (m_numberOfBombletsToFire)
        return;
    const WeaponBehaviour* weapon = m_projectile->Owner();
    // The casts keep the fraction that whole-number division would drop: level 1 of 4 gives 0.25.
    // Without an owner the minimum values apply.
    const float progress =
        weapon ? static_cast<float>(weapon->WeaponLevel()) / static_cast<float>(weapon->Definition().NumWeaponLevels())
               : 0.0f;
    // Rounded up, so a fraction counts as a whole bomblet: between 3 and 8 at 0.25 the result is
    // 4.25, which makes 5. The radius below is rounded up to whole metres in the same way.
    m_numberOfBombletsToFire =
        static_cast<int>(std::ceil(engine::Lerp(m_minNumberBomblets, m_maxNumberBomblets, progress)));
    m_bombletInitalSpawnRadius = std::ceil(engine::Lerp(m_minBombletsSpawnSpread, m_maxBombletsSpawnSpread, progress));
}

void ClusterBombProjectileComponent::ProjectileDetonated()
{
    ChooseLoad(); // what hits something at once has not started yet
    const Vector3 origin = Transform().Position();
    if (Explosion* burst = m_bombletFiringExplosion.Prepare(origin, m_radiusOverride))
    {
        // Has to come before ApplyExplosion, so that the burst goes off with no damage of its own.
        burst->SetDamage(0.0f);
        burst->ApplyExplosion();
    }
    for (int i = 0; i < *m_numberOfBombletsToFire; ++i)
        FireBomblet(origin);
}

void ClusterBombProjectileComponent::FireBomblet(const Vector3& origin)
{
    constexpr float Drop = 0.5f; // metres
    ProjectileBehaviour* bomblet = ProjectileBehaviour::TakeFrom(m_bombletePool, m_projectile->Owner(), Name());
    // When the pool gives none, this bomblet is left out and the loop goes on with the next.
    if (!bomblet)
        return;
    if (auto* payload = bomblet->GetComponent<ExplosiveProjectileComponent>())
        payload->SetWeaponBehaviour(m_projectile->Owner());

    const Vector3 start = origin - Vector3::Up() * Drop;
    const engine::Vector2 onDisc = RNGUtils::RandomInsideUnitCircle() * m_bombletInitalSpawnRadius;
    // The disc's centre lies one radius along the world's z axis, whichever way the projectile is
    // turned, so no point falls behind the origin. With a radius of 3, a height of 4 and a random
    // offset of (1, -2), the aim is (1, -4, 1) from the origin.
    const Vector3 aim = origin + Vector3(onDisc.x, -m_targetHeight, m_bombletInitalSpawnRadius + onDisc.y);
    bomblet->Transform().SetPosition(start);
    bomblet->Transform().LookAt(aim);
    engine::Rigidbody& body = *bomblet->GetComponent<engine::Rigidbody>();
    // A bomblet from the pool may still carry the speed and spin of an earlier flight, and the
    // impulse would add to them.
    body.SetVelocity(Vector3::Zero());
    body.SetAngularVelocity(Vector3::Zero());
    // The vector isn't normalised, so farther points get a stronger push. In the example above it
    // is (1, -3.5, 1), as the start lies half a metre below the origin.
    body.AddImpulse(aim - start);
}
