/*
 * Small behaviours for animator states, which act when a state is entered, updated or left. Some
 * work on the animator itself: they switch it off, hold a number, draw one or set a trigger.
 * Others reach beyond it, with a message to the animated object or its parent, or an event played
 * by a component beside the animator. Those that count frames, loops or time start afresh on
 * entry, so one visit to a state does not affect the next.
 */
#include "weapons/models/StateTools.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"
#include "weapons/models/AnimationEventRegistor.h"

#include <cmath>

using engine::Animator;
using engine::AnimatorState;

void AnimDisableOnEnterBehaviour::Describe(engine::TypeBuilder<AnimDisableOnEnterBehaviour>& type)
{
    type.Field("m_disableDelay", &AnimDisableOnEnterBehaviour::m_disableDelay);
}

void AnimDisableOnEnterBehaviour::OnStateEnter(Animator&, const AnimatorState&)
{
    m_timeTillDisable = m_disableDelay;
    m_framesUntilDisable = FramesBeforeDisable;
}

void AnimDisableOnEnterBehaviour::OnStateUpdate(Animator& animator, const AnimatorState&)
{
    // With a delay of 0.5 and frames of 0.2, the rest goes 0.3, 0.1, -0.1, so the third update
    // switches off. Without a delay the frames are counted instead.
    if (m_disableDelay > 0.0f)
    {
        m_timeTillDisable -= engine::Time::Delta();
        if (m_timeTillDisable > 0.0f)
            return;
        // Wound up again in case the animator is switched back on in this state without a new
        // entry; it then waits the full delay once more.
        m_timeTillDisable = m_disableDelay;
    }
    else if (m_framesUntilDisable > 0)
    {
        --m_framesUntilDisable;
        return;
    }
    animator.SetEnabled(false);
}

void AnimPriority::Describe(engine::TypeBuilder<AnimPriority>& type)
{
    type.Field("m_priority", &AnimPriority::m_priority);
}

void AnimPriority::OnStateUpdate(Animator& animator, const AnimatorState&)
{
    // Written with each update, so a value that something else sets lasts no longer than until the
    // next one.
    animator.SetInt("Priority", m_priority);
}

void AnimPriority::OnStateExit(Animator& animator, const AnimatorState&)
{
    animator.SetInt("Priority", 0);
}

void AnimRandomiseParameter::Describe(engine::TypeBuilder<AnimRandomiseParameter>& type)
{
    type.Field("m_parameterName", &AnimRandomiseParameter::m_parameterName)
        .Field("m_options", &AnimRandomiseParameter::m_options);
}

void AnimRandomiseParameter::OnStateEnter(Animator& animator, const AnimatorState&)
{
    // Drawn on entry alone, so this behaviour does not change the number while the state loops.
    animator.SetInt(m_parameterName, ListUtils::RandomItem(m_options));
}

void AnimSetTrigger::Describe(engine::TypeBuilder<AnimSetTrigger>& type)
{
    type.Field("m_parameterName", &AnimSetTrigger::m_parameterName).Field("m_onEnter", &AnimSetTrigger::m_onEnter);
}

// This and the exit test the same flag in opposite senses, so a visit sets the trigger at one end,
// not at both.
void AnimSetTrigger::OnStateEnter(Animator& animator, const AnimatorState&)
{
    if (m_onEnter)
        animator.SetTrigger(m_parameterName);
}

void AnimSetTrigger::OnStateExit(Animator& animator, const AnimatorState&)
{
    if (!m_onEnter)
        animator.SetTrigger(m_parameterName);
}

void EventCallerBehaviour::Describe(engine::TypeBuilder<EventCallerBehaviour>& type)
{
    type.Field("m_invocationMode", &EventCallerBehaviour::m_invocationMode)
        .Field("m_callTime", &EventCallerBehaviour::m_callTime)
        .Field("m_seconds", &EventCallerBehaviour::m_seconds)
        .Field("m_methodName", &EventCallerBehaviour::m_methodName)
        .Field("m_target", &EventCallerBehaviour::m_target);
}

void EventCallerBehaviour::OnStateEnter(Animator&, const AnimatorState&)
{
    m_hasFired = false;
    // Below the first loop's number, 0, so that the first update counts as a new loop.
    m_lastLoop = -1;
    m_timer = m_seconds;
}

void EventCallerBehaviour::OnStateUpdate(Animator& animator, const AnimatorState& state)
{
    if (!IsDue(state.normalisedTime))
        return;
    m_hasFired = true;
    Call(animator);
}

bool EventCallerBehaviour::IsDue(float normalisedTime)
{
    // OnExit is never due here, as OnStateExit makes that call itself. For AfterSeconds the timer
    // alone decides, and m_hasFired plays no part.
    if (m_invocationMode != InvocationMode::AfterNormalisedTime)
        return m_invocationMode == InvocationMode::AfterSeconds && Utils::UpdateTimer(m_timer, engine::Time::Delta());
    const float loop = std::floor(normalisedTime);
    if (static_cast<int>(loop) > m_lastLoop)
    {
        m_lastLoop = static_cast<int>(loop);
        m_hasFired = false;
    }
    // With m_callTime at 0.5, a time of 0.6 fires and 0.9 does not. At 1.2 a new loop has begun,
    // but its share is just 0.2; 1.5 fires again.
    return !m_hasFired && m_callTime <= normalisedTime - loop;
}

void EventCallerBehaviour::OnStateExit(Animator& animator, const AnimatorState&)
{
    if (m_invocationMode == InvocationMode::OnExit)
        Call(animator);
}

void EventCallerBehaviour::Call(const Animator& animator) const
{
    engine::SceneObject* own = animator.GetObject();
    // An object with nothing above it has no parent to call, and then nothing is sent.
    if (engine::SceneObject* target = m_target == InvokationTarget::Self ? own : own->Parent())
        engine::Send(*target, m_methodName);
}

void AnimationTriggerBehaviour::Describe(engine::TypeBuilder<AnimationTriggerBehaviour>& type)
{
    type.Field("m_eventTrigger", &AnimationTriggerBehaviour::m_eventTrigger)
        .Field("m_triggerCondition", &AnimationTriggerBehaviour::m_triggerCondition);
}

void AnimationTriggerBehaviour::OnStateEnter(Animator& animator, const AnimatorState&)
{
    // Looked up on the first entry and kept for the exit, which does no search. If none is found,
    // the next entry tries again.
    if (!m_eventRegistor)
        m_eventRegistor = animator.GetComponent<AnimationEventRegistor>();
    PlayIf(TriggerCondition::OnEnter);
}

void AnimationTriggerBehaviour::OnStateExit(Animator&, const AnimatorState&)
{
    PlayIf(TriggerCondition::OnExit);
}

void AnimationTriggerBehaviour::PlayIf(TriggerCondition moment) const
{
    if (m_triggerCondition == moment && m_eventRegistor)
        m_eventRegistor->PlayEvent(m_eventTrigger);
}
