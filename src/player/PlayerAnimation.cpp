/*
 * Drives the animators in m_animators from one place, so that parameters, triggers and speeds
 * reach them together. OnCreate puts the component into GameContext and adds the animator set in
 * content; OnStart then subscribes to the events of PlayerMovement, which arrive here as triggers.
 * OnUpdate steps m_currentAim each frame and sends it through m_curve to the aiming parameter.
 * TRIGGER_LOCKED, a bool kept in each animator, decides whether new triggers get through.
 */
#include "player/PlayerAnimation.h"

#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerAttack.h"
#include "player/PlayerMovement.h"
#include "utils/AnimatorExtensions.h"
#include "weapons/WeaponAnimations.h"
#include "weapons/WeaponBehaviour.h"

#include <algorithm>

using engine::Animator;
using engine::NameHash;

void PlayerAnimation::Describe(engine::TypeBuilder<PlayerAnimation>& type)
{
    // The strings are the names under which content finds these members, so renaming a member in
    // code must leave its string alone.
    type.Field("m_playerAnimator", &PlayerAnimation::m_playerAnimator)
        .Field("m_aimTime", &PlayerAnimation::m_aimTime)
        .Field("m_curve", &PlayerAnimation::m_curve)
        .Method("TriggerAudio", &PlayerAnimation::TriggerAudio);
}

void PlayerAnimation::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerAnimation = this;
    AddAnimator(m_playerAnimator.get());
}

void PlayerAnimation::OnStart()
{
    // Both the context and its PlayerMovement are used untested, so they must exist before OnStart
    // runs; OnCreate still copes without a context.
    PlayerMovement& movement = *GameContext::Instance()->PlayerMovement;
    movement.OnPlayerStumble.Add(this, &PlayerAnimation::OnPlayerStumble);
    movement.OnPlayerJump.Add(this, &PlayerAnimation::OnPlayerJump);
    // A gap jump shares the handler of the plain jump and so fires the same trigger.
    movement.OnPlayerGapJump.Add(this, &PlayerAnimation::OnPlayerJump);
}

void PlayerAnimation::OnPlayerStumble(float side, ZombieBehaviour*, int force)
{
    // The level goes in before the trigger, so that the animator already has it when the stumble
    // starts.
    SetParameter(PARAM_SUMBLE_LEVEL, force);
    // A side above zero picks the left stumble; zero counts as right.
    SetTriggers(side > 0.0f ? TRIGGER_STUMBLE_LEFT : TRIGGER_STUMBLE_RIGHT);
}

void PlayerAnimation::OnPlayerJump()
{
    SetTriggers(TRIGGER_JUMP);
}

void PlayerAnimation::OnUpdate()
{
    // m_aimTime is the time in seconds for a full sweep from 0 to 1, and must not be zero. With
    // 0.25 and a frame of 0.05 seconds the step is 0.2.
    const float step = engine::Time::Delta() / m_aimTime;
    m_currentAim = std::clamp(m_currentAim + (m_targetAim > m_currentAim ? step : -step), 0.0f, 1.0f);
    SetParameter(PARAM_AIMING, m_curve.Evaluate(m_currentAim));
}

void PlayerAnimation::AddAnimator(Animator* animator)
{
    // Null is dropped here, which lets OnCreate pass m_playerAnimator even when content left it
    // unset. An animator added twice is kept twice.
    if (animator)
        m_animators.emplace_back(animator);
}

bool PlayerAnimation::RemoveAnimator(const Animator* animator)
{
    // Removes each matching entry, duplicates too, and tells whether there was one.
    return std::erase(m_animators, animator) > 0;
}

// The type of the argument picks the overload and with it the animator's setter, so pass exactly
// the type that the parameter has; a double is ambiguous and does not compile.
void PlayerAnimation::SetParameter(NameHash parameter, float value)
{
    for (const auto& animator : m_animators)
        if (animator)
            animator->SetFloat(parameter, value);
}

void PlayerAnimation::SetParameter(NameHash parameter, int value)
{
    for (const auto& animator : m_animators)
        if (animator)
            animator->SetInt(parameter, value);
}

void PlayerAnimation::SetParameter(NameHash parameter, bool value)
{
    for (const auto& animator : m_animators)
        if (animator)
            animator->SetBool(parameter, value);
}

void PlayerAnimation::SetTriggers(NameHash trigger, bool ignoreLock, float speed, bool lockForReload)
{
    for (const auto& animator : m_animators)
    {
        // Tested for each animator by itself: one that is locked or lacks the parameter is
        // skipped, while the others still get the trigger.
        if (!animator || !animator->HasParameter(trigger) || (!ignoreLock && animator->GetBool(TRIGGER_LOCKED)))
            continue;
        animator->SetTrigger(trigger);
        if (speed != -1.0f)
            animator->SetSpeed(speed);
        if (!lockForReload)
            continue;
        // The lock goes on after the trigger is set, so it holds back later calls and not this
        // one.
        animator->SetBool(TRIGGER_LOCKED, true);
        // Withdraws lesser triggers still waiting, which could otherwise play once the locked
        // movement ends. Do not combine one of these four with lockForReload: it would be
        // withdrawn right after it was set.
        for (const NameHash lesser : {TRIGGER_STUMBLE_LEFT, TRIGGER_STUMBLE_RIGHT, TRIGGER_JUMP, TRIGGER_DRAW})
            animator->ResetTrigger(lesser);
    }
}

void PlayerAnimation::ResetTriggers(NameHash trigger)
{
    for (const auto& animator : m_animators)
        if (animator)
            animator->ResetTrigger(trigger);
}

void PlayerAnimation::SetEnabled(bool enabled)
{
    for (const auto& animator : m_animators)
        if (animator)
            animator->SetEnabled(enabled);
}

bool PlayerAnimation::IsAnimatorLocked() const
{
    // One locked animator is enough; with none in the list the answer is false.
    return std::any_of(m_animators.begin(), m_animators.end(),
                       [](const auto& animator) { return animator && animator->GetBool(TRIGGER_LOCKED); });
}

void PlayerAnimation::SetCurrentAim(float newAim)
{
    // Setting target and current value together skips the gradual change, and the parameter is
    // written at once instead of at the next OnUpdate.
    m_targetAim = newAim;
    m_currentAim = newAim;
    SetParameter(PARAM_AIMING, m_curve.Evaluate(newAim));
}

void PlayerAnimation::TriggerAudio(std::string triggerID)
{
    // The match is exact, case included, and other names are ignored. Listeners get true for a
    // step and false for a landing.
    if (triggerID == "FootStep")
        OnFootstep.Raise(true);
    else if (triggerID == "FootLand")
        OnFootstep.Raise(false);
}
