#pragma once

#include "content/progression/ProgressionConditionData.h"
#include "profile/money/GoldPurchase.h"
#include "weapons/WeaponComponentLoader.h"

#include <string>

/// A weapon at one of its levels: what unlocks it, how fast and loud it is, what it is made of.
class WeaponLevelDefinition
{
    ENGINE_RECORD(WeaponLevelDefinition)

public:
    ProgressionConditionData::ProgressType ProgressType() const { return m_unlockData.ProgressionType; }
    /// None for levels that nothing unlocks.
    ProgressionCondition* UnlockCriteria() const { return m_unlockData.Criteria(); }
    int AmmoPerClip() const { return m_componentLoader.m_ammoData.m_ammoPerClip; }
    int AmmoMax() const { return m_componentLoader.m_ammoData.m_maxAmmo; }
    int StartingAmmo() const { return m_componentLoader.m_ammoData.m_startingAmmo; }
    float Range() const { return m_componentLoader.m_targetingData.Range(); }

    std::string m_name;
    ProgressionConditionData m_unlockData;
    GoldPurchase m_unlockCost;
    float m_cooldownLength = 0.2f; // seconds between shots
    float m_reloadTime = 2.0f;     // seconds
    float m_noiseDistance = 0.0f;  // metres that a shot adds to the zombies' hearing
    WeaponComponentLoader m_componentLoader;
};
