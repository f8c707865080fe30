#pragma once

#include "weapons/AmmoData.h"
#include "weapons/DamageTargetData.h"
#include "weapons/FreeAimData.h"
#include "weapons/TargeterData.h"

/// What a weapon is made of at one of its levels.
class WeaponComponentLoader
{
    ENGINE_RECORD(WeaponComponentLoader)

public:
    AmmoData m_ammoData;
    TargeterData m_targetingData;
    DamageTargetData m_targetDamageData;
    FreeAimData m_freeAimData;
};
