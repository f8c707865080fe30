/*
 * Lists the fields of the free aiming data for the type system and names the component that works
 * with them.
 */
#include "weapons/targeting/FreeAimData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/targeting/FreeAimComponent.h"

void FreeAimData::Describe(engine::TypeBuilder<FreeAimData>& type)
{
    type.Field("m_mountedTurnRate", &FreeAimData::m_mountedTurnRate)
        .Field("m_mountedFiringTurnRate", &FreeAimData::m_mountedFiringTurnRate)
        .Field("m_angleOverrideType", &FreeAimData::m_angleOverrideType)
        .Field("m_mountedFiringDuration", &FreeAimData::m_mountedFiringDuration)
        .Field("m_disableMovement", &FreeAimData::m_disableMovement)
        .Field("m_aimAngle", &FreeAimData::m_aimAngle)
        .Field("m_aimingTypeOverride", &FreeAimData::m_aimingTypeOverride);
}

const engine::Type& FreeAimData::GetComponentType() const
{
    // The component has to be one that reads this record: FreeAimComponent takes its numbers out
    // with DataAs<FreeAimData>().
    return FreeAimComponent::StaticType();
}
