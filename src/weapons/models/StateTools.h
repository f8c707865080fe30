#pragma once

#include "base/Enum.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/objects/Ref.h"
#include "utils/timing/Timers.h"

#include <string>
#include <vector>

class AnimationEventRegistor;

// What the states of any animator can be made to do.

/// Switches the animator off: after a delay, or else with its second update in the state.
class AnimDisableOnEnterBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE(AnimDisableOnEnterBehaviour, engine::StateBehaviour)

public:
    static constexpr int FramesBeforeDisable = 1;

    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateUpdate(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    float m_disableDelay = 0.0f; // seconds
    int m_framesUntilDisable = 0;
    float m_timeTillDisable = 0.0f;
};

/// Keeps "Priority" at this value during the state.
class AnimPriority : public engine::StateBehaviour
{
    ENGINE_TYPE(AnimPriority, engine::StateBehaviour)

public:
    void OnStateUpdate(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    int m_priority = 0;
};

/// Draws a whole number when the state is entered.
class AnimRandomiseParameter : public engine::StateBehaviour
{
    ENGINE_TYPE(AnimRandomiseParameter, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    std::string m_parameterName;
    std::vector<int> m_options;
};

/// Sets a trigger when the state is entered, or when it is left.
class AnimSetTrigger : public engine::StateBehaviour
{
    ENGINE_TYPE(AnimSetTrigger, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    std::string m_parameterName;
    bool m_onEnter = true;
};

/// Calls a method by name on the animated object, or on the one above it.
class EventCallerBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE(EventCallerBehaviour, engine::StateBehaviour)

public:
    enum class InvocationMode : int32_t
    {
        AfterNormalisedTime, // in each loop of the state
        OnExit,
        AfterSeconds, // once
    };
    ENUM_NAMES_IN_CLASS(InvocationMode, AfterNormalisedTime, OnExit, AfterSeconds)

    enum class InvokationTarget : int32_t
    {
        Self,
        Parent,
    };
    ENUM_NAMES_IN_CLASS(InvokationTarget, Self, Parent)

    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateUpdate(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    bool IsDue(float normalisedTime);
    void Call(const engine::Animator& animator) const;

    InvocationMode m_invocationMode = InvocationMode::AfterNormalisedTime;
    float m_callTime = 0.0f; // share of the state
    float m_seconds = 0.0f;
    std::string m_methodName;
    InvokationTarget m_target = InvokationTarget::Self;

    bool m_hasFired = false;
    int m_lastLoop = -1;
    float m_timer = Utils::NoTimerRunning;
};

/// Plays one of the model's named events.
class AnimationTriggerBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE(AnimationTriggerBehaviour, engine::StateBehaviour)

public:
    enum class TriggerCondition : int32_t
    {
        OnEnter,
        OnExit,
    };
    ENUM_NAMES_IN_CLASS(TriggerCondition, OnEnter, OnExit)

    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    void PlayIf(TriggerCondition moment) const;

    std::string m_eventTrigger;
    TriggerCondition m_triggerCondition = TriggerCondition::OnExit;
    engine::Ref<AnimationEventRegistor> m_eventRegistor;
};
