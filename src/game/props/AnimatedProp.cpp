/*
 * Rests or idles when its pool hands it out, and plays its clip from the start when Trigger is
 * called. PlayFromStart serves both, with speed 0 to hold the first frame and 1 to run.
 */
#include "game/props/AnimatedProp.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/types/TypeBuilder.h"
#include "game/triggers/ProximityTrigger.h"

void AnimatedProp::Describe(engine::TypeBuilder<AnimatedProp>& type)
{
    type.Field("m_animation", &AnimatedProp::m_animation)
        .Field("m_animationName", &AnimatedProp::m_animationName)
        .Field("m_idleAnim", &AnimatedProp::m_idleAnim)
        .Field("m_requiredSFX", &AnimatedProp::m_requiredSFX)
        .Method("Trigger", &AnimatedProp::Trigger);
}

void AnimatedProp::OnActivated()
{
    if (m_idleAnim.empty())
    {
        PlayFromStart(0.0f); // stands still
        return;
    }
    m_animation->SetEnabled(true);
    m_animation->Play(m_idleAnim);
}

void AnimatedProp::OnDeactivated()
{
    // Made ready for the next use, in case the trigger was switched off during this one.
    if (auto* trigger = GetObject()->GetComponentInChildren<ProximityTrigger>())
        trigger->SetEnabled(true);
    if (m_idleAnim.empty() && !m_animationName.empty())
        m_animation->Stop();
}

void AnimatedProp::Trigger()
{
    PlayFromStart(1.0f);
}

void AnimatedProp::PlayFromStart(float speed) const
{
    // A prop may have no clip to trigger; it then does nothing.
    if (m_animationName.empty())
        return;
    m_animation->SetClipTime(m_animationName, 0.0f);
    // The speed must be set each time, as resting left it at 0.
    m_animation->SetClipSpeed(m_animationName, speed);
    m_animation->Play(m_animationName);
}
