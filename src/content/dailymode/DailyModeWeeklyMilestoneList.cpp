/*
 * Registers the fields of the weekly milestones, a default list and lists by starting day, with
 * the type system.
 */
#include "content/dailymode/DailyModeWeeklyMilestoneList.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void DailyModeWeeklyMilestoneDayDefinition::Describe(TypeBuilder<DailyModeWeeklyMilestoneDayDefinition>& type)
{
    // The registered names are strings of their own, so renaming a member does not rename its
    // field.
    type.Field("startingDay", &DailyModeWeeklyMilestoneDayDefinition::startingDay)
        .Field("m_milestones", &DailyModeWeeklyMilestoneDayDefinition::m_milestones);
}

void DailyModeWeeklyMilestoneList::Describe(TypeBuilder<DailyModeWeeklyMilestoneList>& type)
{
    type.Field("m_defaultMilestones", &DailyModeWeeklyMilestoneList::m_defaultMilestones)
        .Field("m_milestoneNUFDays", &DailyModeWeeklyMilestoneList::m_milestoneNUFDays);
}
