/*
 * Registers the tunable fields of the damage records and ties each record to the weapon component
 * it belongs to. Describe hands the fields to the type builder under their own names, and
 * GetComponentType answers with the component's static type. The component headers are needed only
 * for those answers, so they are included here and DamageData.h stays free of them.
 */
#include "weapons/damage/DamageData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/damage/CriticalHitComponent.h"
#include "weapons/damage/ElectricArcChainedComponent.h"
#include "weapons/damage/FlamethrowerConeComponent.h"
#include "weapons/damage/FocusingCriticalHitComponent.h"
#include "weapons/damage/KnockBackComponent.h"
#include "weapons/damage/PointBlankDamageComponent.h"
#include "weapons/damage/ProximityGibbingComponent.h"

void PointBlankDamageData::Describe(engine::TypeBuilder<PointBlankDamageData>& type)
{
    type.Field("m_pointBlankRange", &PointBlankDamageData::m_pointBlankRange)
        .Field("m_pointBlankDamageMultiplier", &PointBlankDamageData::m_pointBlankDamageMultiplier);
}

const engine::Type& PointBlankDamageData::GetComponentType() const
{
    return PointBlankDamageComponent::StaticType();
}

void CriticalHitData::Describe(engine::TypeBuilder<CriticalHitData>& type)
{
    // CriticalHitComponent multiplies the chance by the ammo's own factor before it draws, and the
    // damage by the multiplier: with the default of 1000, a hit of 5 becomes 5000.
    type.Field("m_critChance", &CriticalHitData::m_critChance)
        .Field("m_critDamageMultiplier", &CriticalHitData::m_critDamageMultiplier);
}

const engine::Type& CriticalHitData::GetComponentType() const
{
    // Has to name the component that reads this record: CriticalHitComponent fetches its data as
    // CriticalHitData.
    return CriticalHitComponent::StaticType();
}

// Empty because the record has no fields of its own; its type alone is what asks for the
// component.
void FocusingCriticalHitData::Describe(engine::TypeBuilder<FocusingCriticalHitData>&) {}

const engine::Type& FocusingCriticalHitData::GetComponentType() const
{
    return FocusingCriticalHitComponent::StaticType();
}

void KnockBackData::Describe(engine::TypeBuilder<KnockBackData>& type)
{
    // canPinToProp goes without the prefix of its neighbours, in the string as in the member.
    type.Field("m_knockbackAmount", &KnockBackData::m_knockbackAmount)
        .Field("m_knockbackDuration", &KnockBackData::m_knockbackDuration)
        .Field("m_applyTo", &KnockBackData::m_applyTo)
        .Field("canPinToProp", &KnockBackData::canPinToProp)
        .Field("m_pinMaxTravelDistance", &KnockBackData::m_pinMaxTravelDistance)
        .Field("m_canPinToGround", &KnockBackData::m_canPinToGround);
}

const engine::Type& KnockBackData::GetComponentType() const
{
    return KnockBackComponent::StaticType();
}

void ChainedStrikeData::Describe(engine::TypeBuilder<ChainedStrikeData>& type)
{
    // The two falloffs are registered like the rest, but the constants DamageFalloff and
    // StunFalloff are what count for each step of depth.
    type.Field("m_maxNumberOfJumps", &ChainedStrikeData::m_maxNumberOfJumps)
        .Field("m_maxJumpDistance", &ChainedStrikeData::m_maxJumpDistance)
        .Field("m_chainedDamageFalloff", &ChainedStrikeData::m_chainedDamageFalloff)
        .Field("m_stunFalloff", &ChainedStrikeData::m_stunFalloff)
        .Field("m_stunTime", &ChainedStrikeData::m_stunTime);
}

const engine::Type& ChainedStrikeData::GetComponentType() const
{
    // Record and component do not share a name here, unlike the other pairs.
    return ElectricArcChainedComponent::StaticType();
}

void FlamethrowerConeData::Describe(engine::TypeBuilder<FlamethrowerConeData>& type)
{
    type.Field("m_flameStunTime", &FlamethrowerConeData::m_flameStunTime)
        .Field("m_flameStunFalloff", &FlamethrowerConeData::m_flameStunFalloff);
}

const engine::Type& FlamethrowerConeData::GetComponentType() const
{
    return FlamethrowerConeComponent::StaticType();
}

void ProximityGibbingData::Describe(engine::TypeBuilder<ProximityGibbingData>& type)
{
    type.Field("m_gibbingMaxRange", &ProximityGibbingData::m_gibbingMaxRange);
}

const engine::Type& ProximityGibbingData::GetComponentType() const
{
    return ProximityGibbingComponent::StaticType();
}
