#pragma once

#include "content/companions/CompanionDefinition.h"
#include "weapons/damage/DismemberData.h"
#include "weapons/targeting/SplashData.h"

/// How a soldier fights.
struct HumanCompanionData
{
    ENGINE_RECORD(HumanCompanionData)

    float RetreatChance = 0.5f;   // at each check, 0 to 1
    float RetreatDuration = 3.0f; // seconds
    float AimingOffset = -1.0f;   // metres beyond the attack radius at which the weapon goes up; −1: never early
    DismemberData m_dismemberData;
    SplashData m_splashData;
    int m_shotsToKill = 0;
};

/// Which weapon a soldier holds for which take-down.
struct CompanionTakeDownWeaponMap
{
    ENGINE_RECORD(CompanionTakeDownWeaponMap)

    struct MapEntry
    {
        ENGINE_RECORD(MapEntry)

        int m_takeDownIndex = 0;
        int m_weaponIndex = 0; // in the soldier's list of weapons
    };

    /// −1, and said in the log, for a take-down that has none.
    int WeaponIndexFromAnim(int animIndex) const;

    std::vector<MapEntry> m_data;
};

/// Lines that don't go with some take-downs.
struct AudioIndexExclusion
{
    ENGINE_RECORD(AudioIndexExclusion)

    int m_clip = 0;
    std::vector<int> m_exclusions;
};

class HumanCompanionDefinition : public CompanionDefinition
{
    ENGINE_TYPE(HumanCompanionDefinition, CompanionDefinition)

public:
    HumanCompanionData m_humanCompanionData;
    int m_soldierIndex = -1; // part of the names of the soldier's sounds
    int m_minSaveAudioIndex = 0;
    int m_maxSaveAudioIndex = 0;
    std::vector<int> m_takeDownDefinedAnimations; // with which this soldier can save the player
    std::vector<AudioIndexExclusion> m_takedownAudioExclusions;
    CompanionTakeDownWeaponMap m_takeDownWeapons;
    bool m_forceDisableSaving = false;
};
