#include "weapons/firing/FiringData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/firing/BurstComponent.h"
#include "weapons/firing/DelayShotComponent.h"
#include "weapons/firing/IntervalTriggerComponent.h"
#include "weapons/firing/SingleShotComponent.h"

void SingleShotData::Describe(engine::TypeBuilder<SingleShotData>&) {}

const engine::Type& SingleShotData::GetComponentType() const
{
    return SingleShotComponent::StaticType();
}

void BurstData::Describe(engine::TypeBuilder<BurstData>& type)
{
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
    return DelayShotComponent::StaticType();
}

void IntervalTriggerData::Describe(engine::TypeBuilder<IntervalTriggerData>& type)
{
    type.Field("m_attackTimeInterval", &IntervalTriggerData::m_attackTimeInterval)
        .Field("m_intervalType", &IntervalTriggerData::m_intervalType);
}

const engine::Type& IntervalTriggerData::GetComponentType() const
{
    return IntervalTriggerComponent::StaticType();
}
