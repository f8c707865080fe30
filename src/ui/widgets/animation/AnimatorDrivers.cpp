/*
 * Small helpers that drive an animator from pointer presses, from being enabled and from entering
 * a state. The two components look up the animator beside them once, on creation, and keep it.
 */
#include "ui/widgets/animation/AnimatorDrivers.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"

void ButtonAnimatorHoldState::Describe(engine::TypeBuilder<ButtonAnimatorHoldState>& type)
{
    type.Field("m_holdStateID", &ButtonAnimatorHoldState::m_holdStateID);
}

void ButtonAnimatorHoldState::OnCreate()
{
    m_animator = GetComponent<engine::Animator>();
}

void ButtonAnimatorHoldState::PointerDown(const engine::PointerEvent&)
{
    // A bool rather than a trigger, so the state holds until the pointer goes up.
    m_animator->SetBool(m_holdStateID, true);
}

void ButtonAnimatorHoldState::PointerUp(const engine::PointerEvent&)
{
    m_animator->SetBool(m_holdStateID, false);
}

void AnimatorOptimizer::OnCreate()
{
    m_animator = GetComponent<engine::Animator>();
}

void AnimatorOptimizer::OnEnable()
{
    m_animator->SetEnabled(true);
}

void AnimatorOptimizer::OnDisable()
{
    // Unlike OnEnable, this puts up with an animator that is not there.
    if (m_animator)
        m_animator->SetEnabled(false);
}

void ResetTriggersOnEnterAnimatorBehaviour::Describe(engine::TypeBuilder<ResetTriggersOnEnterAnimatorBehaviour>& type)
{
    type.Field("m_triggersToReset", &ResetTriggersOnEnterAnimatorBehaviour::m_triggersToReset);
}

void ResetTriggersOnEnterAnimatorBehaviour::OnStateEnter(engine::Animator& animator, const engine::AnimatorState&)
{
    // A trigger left set could otherwise start a transition out of the state just entered.
    for (const std::string& trigger : m_triggersToReset)
        animator.ResetTrigger(trigger);
}
