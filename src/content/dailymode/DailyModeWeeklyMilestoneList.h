#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "liveops/daily/DailyModeDefinition.h"

#include <cstdint>
#include <vector>

enum class Day : int32_t
{
    Monday,
    Tuesday,
    Wednesday,
    Thursday,
    Friday,
    Saturday,
    Sunday,
};
ENUM_NAMES(Day, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday)

/// The milestones of those who begin on a certain day.
struct DailyModeWeeklyMilestoneDayDefinition
{
    ENGINE_RECORD(DailyModeWeeklyMilestoneDayDefinition)

    Day startingDay = Day::Tuesday;
    std::vector<DailyModeWeeklyMilestone> m_milestones;
};

/// What the goals of a whole week bring.
class DailyModeWeeklyMilestoneList : public engine::DataAsset
{
    ENGINE_TYPE(DailyModeWeeklyMilestoneList, engine::DataAsset)

public:
    std::vector<DailyModeWeeklyMilestone> m_defaultMilestones;
    std::vector<DailyModeWeeklyMilestoneDayDefinition> m_milestoneNUFDays;
};
