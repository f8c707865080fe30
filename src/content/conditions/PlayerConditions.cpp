/*
 * Answers questions about the player from three sources: the profile, the tutorial manager and the
 * key-value storage. The profile conditions look the profile up again at every check and give
 * false while there is none. The tutorial conditions instead take a missing manager for a finished
 * tutorial. All these answers are raw: ConditionMet applies m_inverse afterwards, so an inverted
 * profile condition is met while the profile is missing.
 */
#include "content/conditions/PlayerConditions.h"

#include "base/Errors.h"
#include "content/conditions/ServiceOrNone.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/types/TypeBuilder.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "telemetry/TrackingStorage.h"
#include "tutorial/NUFManager.h"

namespace
{

// Falls back to Complete without a game or tutorial manager, so "past this step" holds for any
// step numbered below Complete, and "at this step" holds only for Complete itself.
NUFStep CurrentTutorialStep()
{
    const NUFManager* tutorial = ServiceOrNone(&GameContext::NUFManager);
    return tutorial ? tutorial->CurrentNUFStep() : NUFStep::Complete;
}

// Chapters count from 1, so with three entries in the progress list 1 to 3 pass, while 0 and 4
// fail. Callers rely on this before they subtract 1 to get an index. std::ssize keeps the
// comparison signed, so a negative number is not turned into a huge one.
bool HasChapter(const PlayerProfile& profile, int number)
{
    return number >= 1 && number <= std::ssize(profile.ChapterProgress());
}

// Reads the storage directly and not through GameContext, so the conditions built on it do not
// depend on a profile.
float AnalyticsCounter(std::string_view key)
{
    return Brenzo::Core::Storage::KeyValueStorage::GetValue(key, 0).ToSingle();
}

} // namespace

void ProfileValueID::Describe(engine::TypeBuilder<ProfileValueID>& type)
{
    type.Field("m_profileID", &ProfileValueID::m_profileID).Field("m_default", &ProfileValueID::m_default);
}

void ProfileValueCondition::Describe(engine::TypeBuilder<ProfileValueCondition>& type)
{
    type.Field("m_profileID", &ProfileValueCondition::m_profileID)
        .Field("m_profileValue", &ProfileValueCondition::m_profileValue);
}

void ProfileValueCondition::OnBeforeSave()
{
    // Only an empty text is replaced; a value that the author entered stays, even if the default
    // changes later.
    if (m_profileValue.empty())
        m_profileValue = m_profileID.Default();
}

bool ProfileValueCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    // The match is on the exact text: "12" does not equal "12.0", nor "True" equal "true".
    return profile && profile->GetValue(m_profileID.Value()).ToString() == m_profileValue;
}

void ProfileValueCompareIntCondition::Describe(engine::TypeBuilder<ProfileValueCompareIntCondition>& type)
{
    type.Field("m_profileID", &ProfileValueCompareIntCondition::m_profileID)
        .Field("m_profileValueCompare", &ProfileValueCompareIntCondition::m_profileValueCompare);
}

bool ProfileValueCompareIntCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    // The try spans both the lookup and the conversion to a number, so a base::Error from either
    // becomes a plain false. With m_inverse set, that false turns into a met condition.
    try
    {
        return profile && m_profileValueCompare.EvaluateValue(profile->GetValue(m_profileID.Value()).ToSingle());
    }
    catch (const base::Error&)
    {
        return false;
    }
}

bool CompanionEquippedCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    // Either value is enough, and 0 counts as a companion: a forced slot of -1 with a selected
    // companion of 0 is met, while -1 in both is not.
    return profile && (profile->GetValue(ProfileKeys::RunCompanionSlotForced).ToInt32() >= 0 ||
                       profile->GetValue(ProfileKeys::UISelectedCompanion).ToInt32() >= 0);
}

bool CompanionUnlockedCondtion::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    return profile && profile->CompanionsUnlocked();
}

void StoryStagesCompleteCondition::Describe(engine::TypeBuilder<StoryStagesCompleteCondition>& type)
{
    type.Field("m_storyLevelsComplete", &StoryStagesCompleteCondition::m_storyLevelsComplete);
}

bool StoryStagesCompleteCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    // The count becomes a float because all the comparisons share EvaluateValue; small counts stay
    // exact.
    return profile && m_storyLevelsComplete.EvaluateValue(static_cast<float>(profile->GetNumStoryStagesCompleted()));
}

bool StoryFinalCompletedCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    return profile && profile->IsFinalCompleted();
}

bool StoryEliteModeUnlockedCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    return profile && profile->EliteModeUnlocked();
}

void StoryChapterCompleteCondition::Describe(engine::TypeBuilder<StoryChapterCompleteCondition>& type)
{
    type.Field("m_chapter", &StoryChapterCompleteCondition::m_chapter);
}

bool StoryChapterCompleteCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    // HasChapter has to come before the index: operator[] checks no bounds, and chapter 0 would
    // wrap to a huge size_t.
    return profile && HasChapter(*profile, m_chapter) &&
           profile->ChapterProgress()[static_cast<size_t>(m_chapter - 1)].ChapterComplete();
}

void StoryStageCompleteCondition::Describe(engine::TypeBuilder<StoryStageCompleteCondition>& type)
{
    type.Field("m_chapter", &StoryStageCompleteCondition::m_chapter)
        .Field("m_stage", &StoryStageCompleteCondition::m_stage);
}

bool StoryStageCompleteCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    // The profile takes indexes from 0 here, so chapter 2, stage 3 is asked as (1, 2).
    return profile && HasChapter(*profile, m_chapter) && profile->IsStageComplete(m_chapter - 1, m_stage - 1);
}

void NufStepCondition::Describe(engine::TypeBuilder<NufStepCondition>& type)
{
    type.Field("m_nufCompare", &NufStepCondition::m_nufCompare);
}

bool NufStepCondition::CheckCondition() const
{
    // Goes through the enumeration overload, which turns the step into its number and compares
    // that with m_target.
    return m_nufCompare.EvaluateValue(CurrentTutorialStep());
}

void NufStepCompleteCondition::Describe(engine::TypeBuilder<NufStepCompleteCondition>& type)
{
    type.Field("m_nufStep", &NufStepCompleteCondition::m_nufStep);
}

bool NufStepCompleteCondition::CheckCondition() const
{
    // Depends on the numeric order of NUFStep: a step inserted or moved in the enumeration changes
    // what counts as past. The comparison is strict, so the step that is still under way is not
    // complete.
    return CurrentTutorialStep() > m_nufStep;
}

void NufStepActiveCondition::Describe(engine::TypeBuilder<NufStepActiveCondition>& type)
{
    type.Field("m_nufStep", &NufStepActiveCondition::m_nufStep);
}

bool NufStepActiveCondition::CheckCondition() const
{
    return CurrentTutorialStep() == m_nufStep;
}

void UserDaysPlayedCondition::Describe(engine::TypeBuilder<UserDaysPlayedCondition>& type)
{
    type.Field("m_daysPlayedCompare", &UserDaysPlayedCondition::m_daysPlayedCompare);
}

bool UserDaysPlayedCondition::CheckCondition() const
{
    // With target 3 and GreaterEquals, a counter of 3 is met and one of 2 is not.
    return m_daysPlayedCompare.EvaluateValue(AnalyticsCounter(TrackingStorage::ActiveDaysKey));
}

void UserSessionsPlayedCondition::Describe(engine::TypeBuilder<UserSessionsPlayedCondition>& type)
{
    type.Field("m_sessionsCompare", &UserSessionsPlayedCondition::m_sessionsCompare);
}

bool UserSessionsPlayedCondition::CheckCondition() const
{
    return m_sessionsCompare.EvaluateValue(AnalyticsCounter(TrackingStorage::SessionsKey));
}
