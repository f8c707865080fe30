#pragma once

#include "base/Enum.h"
#include "content/progression/ProgressionCondition.h"

#include <memory>

/// What unlocks a level, an ammunition or an event track, as designers write it.
class ProgressionConditionData
{
    ENGINE_RECORD(ProgressionConditionData)

public:
    enum class ProgressType : int32_t
    {
        ChapterComplete,
        StoryLevelComplete,
        KillWeapon,
        KillWeaponType,
        KillCompanion,
        KillGrenade,
        StoryChallenges,
        None,
        DailyGoals,
        Events,
        SideStory,
    };
    ENUM_NAMES_IN_CLASS(ProgressType, ChapterComplete, StoryLevelComplete, KillWeapon, KillWeaponType, KillCompanion,
                        KillGrenade, StoryChallenges, None, DailyGoals, Events, SideStory)

    /// A new condition without context; none for types that nothing can measure.
    std::unique_ptr<ProgressionCondition> CreateProgression() const;
    /// The same, made once and kept.
    ProgressionCondition* Criteria() const;

    void OnAfterLoad();

    ProgressType ProgressionType = ProgressType::ChapterComplete;
    int ProgressionTarget = 0;
    ProgressType TempProgresisonOverride = ProgressType::None; // replaces the type for as long as it is set

private:
    mutable std::unique_ptr<ProgressionCondition> m_criteria;
};
