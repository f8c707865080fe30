/*
 * Blows a killed zombie to pieces with the strongest impact and a chance of 1, then deactivates
 * its object.
 */
#include "weapons/damage/FatalGibbingComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "weapons/damage/ImpactForce.h"
#include "zombies/ZombieDamage.h"

void FatalGibbingComponent::Describe(engine::TypeBuilder<FatalGibbingComponent>& type)
{
    type.Field("m_criticalsOnly", &FatalGibbingComponent::m_criticalsOnly);
}

void FatalGibbingComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    constexpr float Certain = 1.0f;
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    // Targets without a ZombieBehaviour and survivors are left alone, and with m_criticalsOnly
    // set, ordinary kills too.
    if (!zombie || !damageInfo.fatal || (m_criticalsOnly && !damageInfo.isCriticalHit))
        return;
    GameContext::Instance()->ZombieDamage->GibZombie(*zombie, {}, ImpactForce::LargestImpact, Certain);
    target.SetActive(false);
}
