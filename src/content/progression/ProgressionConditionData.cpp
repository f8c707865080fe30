/*
 * Turns a stored kind and target into a condition that can be asked for progress.
 * CreateProgression makes a fresh one that the caller owns, whereas Criteria makes one on first
 * use, keeps it and lends it out. OnAfterLoad may change the kind, so it has to run before the
 * first call of Criteria, or the kept condition is of the old kind.
 */
#include "content/progression/ProgressionConditionData.h"

#include "content/progression/ProgressionKinds.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

namespace
{

std::unique_ptr<ProgressionCondition> ConditionOf(ProgressionConditionData::ProgressType type)
{
    using enum ProgressionConditionData::ProgressType;
    // There is no default label, so compilers can warn when a new kind lacks a case. None and
    // unlisted values end in null.
    switch (type)
    {
    case ChapterComplete:
        return std::make_unique<ChapterCompleteCondition>();
    case StoryLevelComplete:
        return std::make_unique<StageCompleteCondition>();
    case KillWeapon:
        return std::make_unique<WeaponKillsCondition>();
    case KillWeaponType:
        return std::make_unique<WeaponClassKillsCondition>();
    case KillCompanion:
        return std::make_unique<CompanionKillsCondition>();
    case KillGrenade:
        return std::make_unique<GrenadeKillsCondition>();
    case StoryChallenges:
        return std::make_unique<StoryChallengesCondition>();
    case DailyGoals:
        return std::make_unique<DailyGoalsCondition>();
    // Both kinds share one class, so the condition does not tell them apart.
    case Events:
    case SideStory:
        return std::make_unique<EventProgressionCondition>();
    case None:
        break;
    }
    return nullptr;
}

} // namespace

void ProgressionConditionData::Describe(TypeBuilder<ProgressionConditionData>& type)
{
    type.Field("ProgressionType", &ProgressionConditionData::ProgressionType)
        .Field("ProgressionTarget", &ProgressionConditionData::ProgressionTarget)
        .Field("TempProgresisonOverride", &ProgressionConditionData::TempProgresisonOverride);
}

std::unique_ptr<ProgressionCondition> ProgressionConditionData::CreateProgression() const
{
    std::unique_ptr<ProgressionCondition> condition = ConditionOf(ProgressionType);
    if (condition)
        condition->Target = ProgressionTarget;
    return condition;
}

ProgressionCondition* ProgressionConditionData::Criteria() const
{
    // For None this stays null, and callers must expect that.
    if (!m_criteria)
        m_criteria = CreateProgression();
    return m_criteria.get();
}

void ProgressionConditionData::OnAfterLoad()
{
    // None stands for no override, so an override cannot switch a condition off.
    if (TempProgresisonOverride != ProgressType::None)
        ProgressionType = TempProgresisonOverride;
}
