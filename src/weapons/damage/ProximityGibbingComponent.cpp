/*
 * Gives a zombie that has just been killed within range the effect of an explosion, driven away
 * from this component's own position.
 */
#include "weapons/damage/ProximityGibbingComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/ImpactForce.h"
#include "zombies/ZombieDamage.h"

void ProximityGibbingComponent::Describe(engine::TypeBuilder<ProximityGibbingComponent>& type)
{
    type.Field("DefaultData", &ProximityGibbingComponent::DefaultData);
}

void ProximityGibbingComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    constexpr float Certain = 1.0f;
    // The range comes last, so it is looked up only for zombies that this hit has killed.
    if (!damageInfo.fatal || !target.GetComponent<ZombieBehaviour>() || !IsInRange(target))
        return;
    engine::Vector3 away = target.Transform().Position() - Transform().Position();
    // Flattened, so that a difference in height adds nothing to the push.
    away.y = 0.0f;
    GameContext::Instance()->ZombieDamage->ApplyExplosionEffect(target, away, ImpactForce::MediumImpact, Certain, true);
}

bool ProximityGibbingComponent::IsInRange(const engine::SceneObject& target) const
{
    constexpr float AnyDistance = -1.0f;
    const float range = OwnDataOrLevels(DefaultData).m_gibbingMaxRange;
    // At −1 the distance is not measured at all; otherwise the range itself still counts as near.
    return range == AnyDistance || m_weapon->DistanceAhead(target) <= range;
}
