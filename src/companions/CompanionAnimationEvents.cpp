/*
 * Passes calls from a companion's animations on to its CompanionBehaviour. The component looks for
 * the behaviour among its parents at each call and does nothing if there is none. The state
 * behaviour pauses the companion on entering a state and resumes it on leaving, and holds on to
 * the behaviour once it has found it.
 */
#include "companions/CompanionAnimationEvents.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"

void CompanionAnimationEvents::Describe(engine::TypeBuilder<CompanionAnimationEvents>& type)
{
    // The handlers are registered under these strings, so renaming a method here does not rename
    // what it is called by.
    type.Method("OnAlertStateEntered", &CompanionAnimationEvents::OnAlertStateEntered)
        .Method("PlayScreenEffect", &CompanionAnimationEvents::PlayScreenEffect)
        .Method("PlayBloodEffect", &CompanionAnimationEvents::PlayBloodEffect)
        .Method("SetCompanionPaused", &CompanionAnimationEvents::SetCompanionPaused)
        .Method("TriggerAudio", &CompanionAnimationEvents::TriggerAudio);
}

/// None where only the model is shown, in menus.
CompanionBehaviour* CompanionAnimationEvents::Companion() const
{
    return GetComponentInParents<CompanionBehaviour>();
}

void CompanionAnimationEvents::OnAlertStateEntered()
{
    if (CompanionBehaviour* companion = Companion())
        companion->OnAlertStateEntered();
}

void CompanionAnimationEvents::PlayScreenEffect()
{
    if (CompanionBehaviour* companion = Companion())
        companion->PlayScreenEffect();
}

void CompanionAnimationEvents::PlayBloodEffect()
{
    if (CompanionBehaviour* companion = Companion())
        companion->PlayBloodEffect();
}

void CompanionAnimationEvents::SetCompanionPaused(bool pause)
{
    if (CompanionBehaviour* companion = Companion())
        companion->SetCompanionPaused(pause);
}

void CompanionAnimationEvents::TriggerAudio(const std::string& sound)
{
    // "Paws" becomes "SFX/Companion{0}/Paws"; the {0} is left in for GetAudioEventString to deal
    // with.
    if (const CompanionBehaviour* companion = Companion())
        Audio::PlaySoundEvent(companion->GetAudioEventString("SFX/Companion{0}/" + sound), companion->GetObject());
}

void DisableCompanionDuringAnimation::Describe(engine::TypeBuilder<DisableCompanionDuringAnimation>&) {}

void DisableCompanionDuringAnimation::Pause(engine::Animator& animator, bool pause)
{
    // Only the direct parent of the animator's object is searched, not all ancestors. If that
    // fails, the next enter or exit tries again.
    if (!m_companionBehaviour)
        if (const engine::SceneObject* body = animator.GetObject()->Parent())
            m_companionBehaviour = body->GetComponent<CompanionBehaviour>();
    if (m_companionBehaviour)
        m_companionBehaviour->SetCompanionPaused(pause);
}
