/*
 * Runs a projectile's life from pool to pool. TakeFrom borrows an object, sets its owner and
 * resets it; the launch, retarget and detonate calls then go to each component in the order in
 * which OnCreate found them. Detonate removes the projectile only if all components agree, while
 * DestroyProjectile removes it regardless. A pooled object is switched off first and handed back
 * later; one without a pool is destroyed.
 */
#include "weapons/projectiles/ProjectileBehaviour.h"

#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/pools/GameObjectPool.h"
#include "weapons/WeaponBehaviour.h"

#include <algorithm>

using engine::SceneObject;

namespace
{

/// The projectile is switched off meanwhile.
engine::Routine Remove(GameObjectPoolReference projectile, float seconds)
{
    // The reference is a by-value parameter, so the coroutine keeps its own copy while it waits.
    if (seconds != -1.0f)
        co_await engine::Seconds(seconds);
    projectile.Dispose();
}

} // namespace

void ProjectileBehaviour::Describe(engine::TypeBuilder<ProjectileBehaviour>& type)
{
    type.Field("m_notifyOnDetonation", &ProjectileBehaviour::m_notifyOnDetonation);
}

ProjectileBehaviour* ProjectileBehaviour::TakeFrom(GameObjectPool& pool, WeaponBehaviour* owner,
                                                   const std::string& launcher)
{
    const GameObjectPoolReference loan = pool.AllocateGameObject();
    if (!loan.IsValid())
    {
        engine::Log::Error("WeaponProjectileComponent: Ran out of projectiles for " + launcher +
                           " consider uping the count");
        return nullptr;
    }
    auto* projectile = loan.Instance()->GetComponent<ProjectileBehaviour>();
    // Set before the reset, so that a component's OnReset can already ask for the owner.
    projectile->SetOwner(owner);
    projectile->Reset(loan);
    return projectile;
}

void ProjectileBehaviour::OnCreate()
{
    for (ProjectileComponent* component : GetObject()->GetComponents<ProjectileComponent>())
        m_components.emplace_back(component);
    // A second loop, so that the list is complete before the first Init runs.
    for (const auto& component : m_components)
        component->Init(*this);
}

WeaponBehaviour* ProjectileBehaviour::Owner() const
{
    return m_owner.get();
}

void ProjectileBehaviour::SetOwner(WeaponBehaviour* owner)
{
    m_owner = owner;
}

void ProjectileBehaviour::Reset(const GameObjectPoolReference& poolRef)
{
    Transform().SetLocalPosition(engine::Vector3::Zero());
    m_poolRef = poolRef;
    for (const auto& component : m_components)
        component->OnReset();
}

void ProjectileBehaviour::LaunchProjectile()
{
    // Checked before each component, since an earlier one may detonate during its own launch; the
    // rest must not start on an object that is switched off.
    for (const auto& component : m_components)
        if (!HasEnded())
            component->LaunchProjectile();
}

void ProjectileBehaviour::LaunchProjectileAtTarget(SceneObject* target)
{
    m_target = target;
    for (const auto& component : m_components)
        if (!HasEnded())
            component->LaunchProjectileAtTarget(target);
}

void ProjectileBehaviour::OverrideTarget(SceneObject* target)
{
    m_target = target;
    for (const auto& component : m_components)
        component->OverrideTarget(target);
}

void ProjectileBehaviour::SetBonusRadius(float bonusRadius)
{
    for (const auto& component : m_components)
        component->SetBonusRadius(bonusRadius);
}

void ProjectileBehaviour::Detonate()
{
    for (const auto& component : m_components)
        component->ProjectileDetonated();
    // One refusal is enough to keep it flying, as with a PenetratingProjectileComponent still
    // within its range and time.
    if (std::ranges::all_of(m_components, [](const auto& component) { return component->CanDestroySelf(); }))
        DestroyProjectile();
}

void ProjectileBehaviour::DestroyProjectile()
{
    if (!m_poolRef)
    {
        engine::Destroy(GetObject());
        return;
    }
    GetObject()->SetActive(false);
    // The GameContext runs the wait, because the projectile itself has just been switched off.
    GameContext::Instance()->StartRoutine(Remove(*m_poolRef, GetPostExplosionDeallocationTime()));
}

float ProjectileBehaviour::GetPostExplosionDeallocationTime() const
{
    // The slowest component decides: 0, 2.5 and −1 give 2.5. The result stays −1 only if no
    // component asks for more.
    float longest = -1.0f;
    for (const auto& component : m_components)
        longest = std::max(longest, component->PostExplosionDeallocationTime());
    return longest;
}
