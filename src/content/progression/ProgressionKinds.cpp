#include "content/progression/ProgressionKinds.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

#include <algorithm>

namespace
{

PlayerProfile& Profile()
{
    return *GameContext::Instance()->PlayerProfile;
}

} // namespace

int ChapterCompleteCondition::Progression() const
{
    return Profile().GetLastCompleteChapter();
}

int StageCompleteCondition::Progression() const
{
    return Profile().GetNumStoryStagesCompleted();
}

int StoryChallengesCondition::Progression() const
{
    return Profile().TotalStoryStageChallengesComplete();
}

int DailyGoalsCondition::Progression() const
{
    return Profile().GetValue(ProfileKeys::DailyModeGoalsAwarded);
}

int KillsCondition::Progression() const
{
    return Profile().GetValue(ProfileKey());
}

std::string GrenadeKillsCondition::ProfileKey() const
{
    return std::string(ProfileKeys::StatKillsByGrenade);
}

void WeaponClassKillsCondition::Describe(engine::TypeBuilder<WeaponClassKillsCondition>& type)
{
    type.Field("m_class", &WeaponClassKillsCondition::m_class);
}

std::string WeaponClassKillsCondition::ProfileKey() const
{
    return ProfileKeys::StatZombiesKilledByClass(static_cast<int>(m_class));
}

void IndexedKillsCondition::Describe(engine::TypeBuilder<IndexedKillsCondition>& type)
{
    type.Field("m_index", &IndexedKillsCondition::m_index);
}

void IndexedKillsCondition::ForceCompletion()
{
    Profile().SetValue(ProfileKey(), std::max(Target, Progression()));
}

void IndexedKillsCondition::IncrementGoal(int amount)
{
    Profile().IncrementValue(ProfileKey(), amount, IncrementContext::NotRelevant);
}

std::string WeaponKillsCondition::ProfileKey() const
{
    return ProfileKeys::StatZombiesKilledBy(m_index > 0 ? m_index : std::max(Context(), 0));
}

std::string CompanionKillsCondition::ProfileKey() const
{
    return ProfileKeys::StatZombiesKilledByCompanion(m_index > 0 ? m_index : Context());
}
