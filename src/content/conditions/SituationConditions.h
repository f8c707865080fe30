/*
 * Declares conditions on the current mode, event, interface, level and run. Most override the
 * CheckCondition without arguments and ignore the context. The three level conditions derive from
 * ConditionWithContext, where the context overload is final, so they supply only a default object
 * and a test on a typed reference. For them an object named in m_optionalContext comes before the
 * one asked about, and the running level comes last.
 */
#pragma once

#include "content/conditions/ConditionWithContext.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "liveops/EventTrackType.h"
#include "profile/GameMode.h"

#include <string>

// Conditions about where the player is: the mode, the screen, the level, the run.

class GameModeCondition : public Condition
{
    ENGINE_TYPE(GameModeCondition, Condition)

public:
    GameMode m_gameMode = GameMode::Story;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Needs a current event; without one it is not met, whatever the track type.
class EventCurrentTrackCondition : public Condition
{
    ENGINE_TYPE(EventCurrentTrackCondition, Condition)

public:
    // Matches this one track type exactly.
    EventTrackType m_trackType = EventTrackType::Common;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

class UiCurrentScreenOrPopupCondition : public Condition
{
    ENGINE_TYPE(UiCurrentScreenOrPopupCondition, Condition)

public:
    std::string m_name; // of the object, not the scene

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Matches the current flow ID exactly; the previous condition looks at the visible screen or popup
// instead.
class UiCurrentFlowNodeCondition : public Condition
{
    ENGINE_TYPE(UiCurrentFlowNodeCondition, Condition)

public:
    std::string m_name;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Asks whether the current interface state is a popup at all, without regard to which one.
class UiIsPopupActive : public Condition
{
    ENGINE_TYPE_PLAIN(UiIsPopupActive, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

/// This and the next two are about the running level, unless they are asked about another.
class LevelContainsWaterCondition : public ConditionWithContext<LevelDefinition>
{
    ENGINE_TYPE_PLAIN(LevelContainsWaterCondition, ConditionWithContext<LevelDefinition>)

protected:
    // Tried last, after the level that content names and the one that is asked about.
    LevelDefinition* DefaultContext() const override;
    // Called with a reference to a LevelDefinition of exactly that type, because IsValid rejects
    // derived ones.
    bool CheckCondition(LevelDefinition& level) const override;
};

// Works on the header, so a LevelDefinition passed as context fails the type check and the running
// level's header is used.
class LevelIsFlashLightCondition : public ConditionWithContext<LevelDefinitionHeader>
{
    ENGINE_TYPE_PLAIN(LevelIsFlashLightCondition, ConditionWithContext<LevelDefinitionHeader>)

protected:
    LevelDefinitionHeader* DefaultContext() const override;
    bool CheckCondition(LevelDefinitionHeader& header) const override;
};

// Holds two level references: the inherited m_optionalContext says which level to test, and
// m_levelDefinition says which one it should be.
class LevelIsDefinitionCondition : public ConditionWithContext<LevelDefinition>
{
    ENGINE_TYPE(LevelIsDefinitionCondition, ConditionWithContext<LevelDefinition>)

public:
    // Left unset, it matches no level, so the condition is met only if inverted.
    engine::Ref<LevelDefinition> m_levelDefinition;

protected:
    LevelDefinition* DefaultContext() const override;
    bool CheckCondition(LevelDefinition& level) const override;
};

// Measures what is left of the run, so the value is compared against a limit from the far end.
class RunDistanceRemainingCondition : public Condition
{
    ENGINE_TYPE(RunDistanceRemainingCondition, Condition)

public:
    ComparableCondition m_distanceCompare; // metres

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// The counterpart of the remaining distance, measured along the run so far.
class RunDistanceTraveledCondition : public Condition
{
    ENGINE_TYPE(RunDistanceTraveledCondition, Condition)

public:
    ComparableCondition m_distanceCompare; // metres

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Reads a flag of the game mode manager and does not work it out from the distances.
class RunCompleteCondition : public Condition
{
    ENGINE_TYPE_PLAIN(RunCompleteCondition, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};
