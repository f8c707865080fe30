/*
 * Describes ammunition settings to the type builder, pairing each member with a text name equal to
 * its own. A member added to the class needs a line here to be described.
 */
#include "weapons/AmmoData.h"

#include "engine/types/TypeBuilder.h"

void AmmoData::Describe(engine::TypeBuilder<AmmoData>& type)
{
    type.Field("m_Type", &AmmoData::m_Type)
        .Field("m_ammoPerClip", &AmmoData::m_ammoPerClip)
        .Field("m_maxAmmo", &AmmoData::m_maxAmmo)
        .Field("m_startingAmmo", &AmmoData::m_startingAmmo)
        .Field("m_ammoUsagePerShot", &AmmoData::m_ammoUsagePerShot)
        .Field("m_crateAmountSmall", &AmmoData::m_crateAmountSmall)
        .Field("m_crateAmountMedium", &AmmoData::m_crateAmountMedium)
        .Field("m_crateAmountLarge", &AmmoData::m_crateAmountLarge);
}
