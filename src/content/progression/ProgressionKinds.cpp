/*
 * Reads progress for the unlock conditions out of the player profile. The story ones ask it for a
 * ready-made figure, while the kill ones share one Progression() that looks up whatever key the
 * derived class builds in ProfileKey(). No count is kept here, so two conditions with the same key
 * see and change the same number.
 */
#include "content/progression/ProgressionKinds.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

#include <algorithm>

int ChapterCompleteCondition::Progression() const
{
    return Game::Profile().GetLastCompleteChapter();
}

int StageCompleteCondition::Progression() const
{
    return Game::Profile().GetNumStoryStagesCompleted();
}

int StoryChallengesCondition::Progression() const
{
    return Game::Profile().TotalStoryStageChallengesComplete();
}

int DailyGoalsCondition::Progression() const
{
    return Game::Profile().GetValue(ProfileKeys::DailyModeGoalsAwarded);
}

int KillsCondition::Progression() const
{
    return Game::Profile().GetValue(ProfileKey());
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
    // The larger of the two is written, so forcing never lowers a count that is already past the
    // target: with a target of 50 and 70 kills it stays at 70.
    Game::Profile().SetValue(ProfileKey(), std::max(Target, Progression()));
}

void IndexedKillsCondition::IncrementGoal(int amount)
{
    Game::Profile().IncrementValue(ProfileKey(), amount, IncrementContext::NotRelevant);
}

std::string WeaponKillsCondition::ProfileKey() const
{
    // An index of 0 counts as unset, just as the default −1 does, and leaves the choice to the
    // context. A negative context becomes 0, so index −1 with context −1 asks for the key of
    // weapon 0.
    return ProfileKeys::StatZombiesKilledBy(m_index > 0 ? m_index : std::max(Context(), 0));
}

std::string CompanionKillsCondition::ProfileKey() const
{
    return ProfileKeys::StatZombiesKilledByCompanion(m_index > 0 ? m_index : Context());
}
