#pragma once

#include "base/Enum.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <string>

class WeaponDefinition;

/// The mission that unlocks a skin. WeaponSkinsManager begins it and sees when it is complete.
class WeaponSkinUnlockCondition
{
    ENGINE_RECORD(WeaponSkinUnlockCondition)

public:
    enum class SkinUnlockMissionType : int32_t
    {
        UpgradeWeaponToLevelY, // the power that players see
        UnlockYSkins,
        GetYKillsByWeapon,
        CompleteEventDifficultyXYtimes,
        CompleteDailyCarnageGoalY,
        CompleteYChapters,
        BecomeVIP,                   // nobody can
        CompleteDailyMissionsYtimes, // there are none
        GetYGrenadeKills,
        CompleteCatDayEvent, // it is over
    };
    ENUM_NAMES_IN_CLASS(SkinUnlockMissionType, UpgradeWeaponToLevelY, UnlockYSkins, GetYKillsByWeapon,
                        CompleteEventDifficultyXYtimes, CompleteDailyCarnageGoalY, CompleteYChapters, BecomeVIP,
                        CompleteDailyMissionsYtimes, GetYGrenadeKills, CompleteCatDayEvent)

    /// What the mission counts, as it stands now. The player needs m_paramY more than there was at the start.
    int GetCurrentValue(const WeaponDefinition& weapon) const;
    /// Begins it, and gives the value from which it counts.
    int Start(const WeaponDefinition& weapon);
    /// Goes on from the value that Start gave in an earlier session.
    void Continue(int startValue) { m_startValue = CountsEverything() ? 0 : startValue; }
    /// As if it had never begun: for the next player.
    void Reset()
    {
        m_startValue = -1;
        Completed = false;
    }

    /// In the player's language.
    std::string GetTranslatedConditionString() const;
    /// For developers.
    std::string Description() const;
    /// Nothing stands behind it.
    void SetGoalToAlmostComplete(const WeaponDefinition&) {}

    int m_paramX = 0; // difficulty of the event, from 1
    int m_paramY = 1; // the goal
    SkinUnlockMissionType m_type = SkinUnlockMissionType::UpgradeWeaponToLevelY;
    bool m_isRetro = false; // everything achieved so far counts

    // Of the present player; content has no say in them.
    int m_startValue = -1; // −1: not begun
    bool Completed = false;

private:
    /// Also what was achieved before the mission began.
    bool CountsEverything() const;
};
