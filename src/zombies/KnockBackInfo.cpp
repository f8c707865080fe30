/*
 * Registers the six fields of a shove by name; one left unset keeps its default, so without
 * ApplyTo nobody is shoved.
 */
#include "zombies/KnockBackInfo.h"

#include "engine/types/TypeBuilder.h"

void KnockBackInfo::Describe(engine::TypeBuilder<KnockBackInfo>& type)
{
    type.Field("ApplyTo", &KnockBackInfo::ApplyTo)
        .Field("Displacement", &KnockBackInfo::Displacement)
        .Field("Duration", &KnockBackInfo::Duration)
        .Field("CanPinToProp", &KnockBackInfo::CanPinToProp)
        .Field("CanPinToGround", &KnockBackInfo::CanPinToGround)
        .Field("PinMaxTravelDistance", &KnockBackInfo::PinMaxTravelDistance);
}
