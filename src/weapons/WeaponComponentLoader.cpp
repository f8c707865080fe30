#include "weapons/WeaponComponentLoader.h"

#include "engine/types/TypeBuilder.h"

void WeaponComponentData::Describe(engine::TypeBuilder<WeaponComponentData>& type)
{
    type.Field("m_active", &WeaponComponentData::m_active);
}

void WeaponComponentLoader::Describe(engine::TypeBuilder<WeaponComponentLoader>& type)
{
    type.Field("m_ammoData", &WeaponComponentLoader::m_ammoData)
        .Field("m_targetingData", &WeaponComponentLoader::m_targetingData)
        .Field("m_targetDamageData", &WeaponComponentLoader::m_targetDamageData)
        .Field("m_freeAimData", &WeaponComponentLoader::m_freeAimData);
}
