/*
 * Ties the records of firing settings to the components that carry them out. Describe lists a
 * record's fields by name for the type system, and GetComponentType returns the class that goes
 * with the record.
 */
#include "weapons/firing/FiringData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/firing/BurstComponent.h"
#include "weapons/firing/DelayShotComponent.h"
#include "weapons/firing/IntervalTriggerComponent.h"
#include "weapons/firing/OverheatingComponent.h"
#include "weapons/firing/SingleShotComponent.h"
#include "weapons/firing/WindUpComponent.h"

void SingleShotData::Describe(engine::TypeBuilder<SingleShotData>&) {}

const engine::Type& SingleShotData::GetComponentType() const
{
    return SingleShotComponent::StaticType();
}

void BurstData::Describe(engine::TypeBuilder<BurstData>& type)
{
    // CanVaryShots compares two of these: a minimum of 2 with 3 shots can vary, a minimum of 3
    // with 3 shots cannot.
    type.Field("m_burstCooldown", &BurstData::m_burstCooldown)
        .Field("m_burstShots", &BurstData::m_burstShots)
        .Field("m_minBurstShots", &BurstData::m_minBurstShots)
        .Field("m_useSingleAnimation", &BurstData::m_useSingleAnimation);
}

const engine::Type& BurstData::GetComponentType() const
{
    return BurstComponent::StaticType();
}

void DelayShotData::Describe(engine::TypeBuilder<DelayShotData>& type)
{
    type.Field("m_delayDuration", &DelayShotData::m_delayDuration);
}

const engine::Type& DelayShotData::GetComponentType() const
{
    // The pair has to match, because DelayShotComponent reads its record back with
    // DataAs<DelayShotData>.
    return DelayShotComponent::StaticType();
}

void IntervalTiggerData::Describe(engine::TypeBuilder<IntervalTiggerData>& type)
{
    // The interval is an amount of ammunition, not a time. NextModulusAfterRelease divides by it,
    // so it must not be 0 there.
    type.Field("m_attackTimeInterval", &IntervalTiggerData::m_attackTimeInterval)
        .Field("m_intervalType", &IntervalTiggerData::m_intervalType);
}

const engine::Type& IntervalTiggerData::GetComponentType() const
{
    return IntervalTriggerComponent::StaticType();
}

void OverheatingData::Describe(engine::TypeBuilder<OverheatingData>& type)
{
    // At a cooldown rate of 0.25 a full heat of 1 takes 4 seconds to drain. A warm-up of 0 adds no
    // heat at all.
    type.Field("m_heatWarmup", &OverheatingData::m_heatWarmup)
        .Field("m_heatCooldownRate", &OverheatingData::m_heatCooldownRate);
}

const engine::Type& OverheatingData::GetComponentType() const
{
    return OverheatingComponent::StaticType();
}

void WindUpData::Describe(engine::TypeBuilder<WindUpData>& type)
{
    // WindUpComponent takes 0 as "at once". A wind-up time left at −1 would turn its steps
    // negative, and the speed would fall while the trigger is held.
    type.Field("m_windUpTime", &WindUpData::m_windUpTime).Field("m_windDownTime", &WindUpData::m_windDownTime);
}

const engine::Type& WindUpData::GetComponentType() const
{
    return WindUpComponent::StaticType();
}
