/*
 * Declares conditions that content configures through public fields and that the game asks through
 * ConditionMet. They override the CheckCondition without arguments, which the base's context
 * version calls, so whatever context is passed has no influence on them. The using-declaration in
 * each class keeps the context overload visible, since an override of one overload hides the
 * others of that name. Numeric tests delegate to ComparableCondition, whose defaults mean "equals
 * 0" until content sets them.
 */
#pragma once

#include "content/conditions/ComparableCondition.h"
#include "content/conditions/Condition.h"
#include "tutorial/NUFStep.h"

#include <string>

// Conditions about what the player has, and how far they have come.

/// Names a value of the profile.
struct ProfileValueID
{
    ENGINE_RECORD(ProfileValueID)

    const std::string& Value() const { return m_profileID; }
    // Used to fill an empty comparison text before saving; CheckCondition does not fall back to
    // it.
    const std::string& Default() const { return m_default; }

    std::string m_profileID;
    std::string m_default; // a hint for authors
};

/// Compares texts: "12", "True".
class ProfileValueCondition : public Condition
{
    ENGINE_TYPE(ProfileValueCondition, Condition)

public:
    // Copies the default of m_profileID into m_profileValue when that is empty, so it has to run
    // before the fields are written.
    void OnBeforeSave();

    ProfileValueID m_profileID;
    // Compared with the value's text form, so case and spacing matter.
    std::string m_profileValue;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

/// Not met by a value that is no number.
class ProfileValueCompareIntCondition : public Condition
{
    ENGINE_TYPE(ProfileValueCompareIntCondition, Condition)

public:
    ProfileValueID m_profileID;
    // The target is whole but the profile value is read as a float: 2.5 is greater than target 2
    // and equals no target.
    ComparableCondition m_profileValueCompare;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

/// One was chosen for the next run, or has to come.
class CompanionEquippedCondition : public Condition
{
    ENGINE_TYPE_PLAIN(CompanionEquippedCondition, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// The profile decides whether companions are unlocked; which one is selected plays no part.
class CompanionUnlockedCondtion : public Condition
{
    ENGINE_TYPE_PLAIN(CompanionUnlockedCondtion, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Compares a count of finished stages, unlike the conditions below that name one chapter or stage.
class StoryStagesCompleteCondition : public Condition
{
    ENGINE_TYPE(StoryStagesCompleteCondition, Condition)

public:
    ComparableCondition m_storyLevelsComplete;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

class StoryFinalCompletedCondition : public Condition
{
    ENGINE_TYPE_PLAIN(StoryFinalCompletedCondition, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

/// In any chapter.
class StoryEliteModeUnlockedCondition : public Condition
{
    ENGINE_TYPE_PLAIN(StoryEliteModeUnlockedCondition, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// A chapter number outside the profile's progress list is not met and raises no error.
class StoryChapterCompleteCondition : public Condition
{
    ENGINE_TYPE(StoryChapterCompleteCondition, Condition)

public:
    int m_chapter = 1; // from 1

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// The chapter has to exist in the profile's progress before its stage is looked up.
class StoryStageCompleteCondition : public Condition
{
    ENGINE_TYPE(StoryStageCompleteCondition, Condition)

public:
    int m_chapter = 1; // from 1
    int m_stage = 1;   // from 1, within the chapter

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Allows any comparison with a tutorial step, so it can express ranges such as "before step 4"
// that the two conditions after it cannot.
class NufStepCondition : public Condition
{
    ENGINE_TYPE(NufStepCondition, Condition)

public:
    // Its m_target decides the answer; editing m_value alone changes nothing.
    ComparableConditionEnum<NUFStep> m_nufCompare;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

/// The tutorial is past this step.
class NufStepCompleteCondition : public Condition
{
    ENGINE_TYPE(NufStepCompleteCondition, Condition)

public:
    // At this default a tutorial that stands at Complete does not meet the condition, because the
    // step must be passed and not just reached.
    NUFStep m_nufStep = NUFStep::Complete;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Met at exactly this step; it stops being met as soon as the tutorial moves on.
class NufStepActiveCondition : public Condition
{
    ENGINE_TYPE(NufStepActiveCondition, Condition)

public:
    NUFStep m_nufStep = NUFStep::PlayFirstStage;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Reads the active-days counter from the key-value storage, not from the profile.
class UserDaysPlayedCondition : public Condition
{
    ENGINE_TYPE(UserDaysPlayedCondition, Condition)

public:
    ComparableCondition m_daysPlayedCompare;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Works as the days condition does, on the sessions counter.
class UserSessionsPlayedCondition : public Condition
{
    ENGINE_TYPE(UserSessionsPlayedCondition, Condition)

public:
    ComparableCondition m_sessionsCompare;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};
