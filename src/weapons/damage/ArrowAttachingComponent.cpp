/*
 * Leaves an arrow in each zombie hit, as long as the pool has one to lend. Init picks one pool for
 * the ammunition selected and fills it, so it must run before the first hit. PostZombieDamaged
 * then borrows an arrow, hands the loan to the zombie and hangs it on a locator in the body.
 * OnDestroy clears the pool that Init chose.
 */
#include "weapons/damage/ArrowAttachingComponent.h"

#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Tags.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>

void ArrowAttachingComponent::ArrowPoolDefintion::Describe(engine::TypeBuilder<ArrowPoolDefintion>& type)
{
    type.Field("AmmoType", &ArrowPoolDefintion::AmmoType).Field("Arrowpool", &ArrowPoolDefintion::Arrowpool);
}

void ArrowAttachingComponent::Describe(engine::TypeBuilder<ArrowAttachingComponent>& type)
{
    using Self = ArrowAttachingComponent;
    type.Field("m_arrowPool", &Self::m_arrowPool)
        .Field("m_ammoSpecificPoolOptions", &Self::m_ammoSpecificPoolOptions)
        .Field("m_bodyShotVariance", &Self::m_bodyShotVariance)
        .Field("m_headShotVariance", &Self::m_headShotVariance)
        .Field("m_poolCount", &Self::m_poolCount);
}

void ArrowAttachingComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData*)
{
    Super::Init(weapon, nullptr);
    if (m_poolInUse) // the model served another weapon before
        return;
    const AmmoType selected = Ammo::SelectedAmmo(weapon->Definition().m_weaponIndex);
    const auto special = std::ranges::find_if(m_ammoSpecificPoolOptions,
                                              [selected](const auto& option) { return option->AmmoType == selected; });
    // Options are held by pointer, so this address stays good even if the vector moves its
    // elements. Just the chosen pool is filled; the rest stay unused.
    m_poolInUse = special != m_ammoSpecificPoolOptions.end() ? &(*special)->Arrowpool : &m_arrowPool;
    m_poolInUse->Initialise(m_poolCount);
}

void ArrowAttachingComponent::OnDestroy()
{
    // Null when Init did not run.
    if (m_poolInUse)
        m_poolInUse->Destroy();
}

engine::SceneObject* ArrowAttachingComponent::GetArrowLocator(engine::SceneObject& target, bool isCrit)
{
    return target.FindBelowByTag(isCrit ? Constants::TagLocatorTargetHead : Constants::TagLocatorBloodSplatter);
}

// Stretches a random point of the unit sphere along each axis, so no offset exceeds the variance:
// with 0.2 on y it stays between −0.2 and 0.2.
engine::Vector3 ArrowAttachingComponent::GetRandomOffset(bool headshot) const
{
    const engine::Vector3& variance = headshot ? m_headShotVariance : m_bodyShotVariance;
    const engine::Vector3 chance = engine::Random::InsideUnitSphere();
    return {variance.x * chance.x, variance.y * chance.y, variance.z * chance.z};
}

void ArrowAttachingComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    engine::SceneObject* locator = GetArrowLocator(target, damageInfo.isCriticalHit);
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    // Checked before borrowing, so that no arrow leaves the pool without a place to go.
    if (!locator || !zombie)
        return;
    const GameObjectPoolReference loan = m_poolInUse->AllocateGameObject();
    if (!loan.IsValid())
        return;
    // From here the zombie keeps the loan; this component does not hold on to it.
    zombie->AddProp(loan);
    engine::SceneObject& arrow = *loan.Instance();
    // The parent comes first, since the position and rotation set next are relative to the
    // locator.
    arrow.SetParent(locator);
    arrow.Transform().SetLocalPosition(GetRandomOffset(damageInfo.isCriticalHit));
    arrow.Transform().SetLocalRotation(engine::Quaternion::Identity());
}
