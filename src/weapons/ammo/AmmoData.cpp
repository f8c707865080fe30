/*
 * Registers a weapon's ammunition settings by name and chooses the component class that works with
 * them.
 */
#include "weapons/ammo/AmmoData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/ammo/AmmoComponentContinuous.h"
#include "weapons/ammo/AmmoComponentInterruptableReload.h"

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

const engine::Type& AmmoData::GetComponentType() const
{
    // This AmmoType is the nested enum for how rounds are spent, not the kinds of special
    // ammunition. Discrete shares the final return with any value that has no case, so a new kind
    // without one gets the plain discrete component.
    switch (m_Type)
    {
    case AmmoType::Continuous:
        return AmmoComponentContinuous::StaticType();
    case AmmoType::Discrete_Interuptable_Reload:
        return AmmoComponentInterruptableReload::StaticType();
    case AmmoType::Discrete:
        break;
    }
    return AmmoComponentDiscrete::StaticType();
}
