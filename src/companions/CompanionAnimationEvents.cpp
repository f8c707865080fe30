#include "companions/CompanionAnimationEvents.h"

#include "companions/CompanionBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"

void CompanionAnimationEvents::Describe(engine::TypeBuilder<CompanionAnimationEvents>& type)
{
    type.Method("OnAlertStateEntered", &CompanionAnimationEvents::OnAlertStateEntered)
        .Method("PlayScreenEffect", &CompanionAnimationEvents::PlayScreenEffect)
        .Method("PlayBloodEffect", &CompanionAnimationEvents::PlayBloodEffect)
        .Method("SetCompanionPaused", &CompanionAnimationEvents::SetCompanionPaused);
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

void DisableCompanionDuringAnimation::Describe(engine::TypeBuilder<DisableCompanionDuringAnimation>&) {}

void DisableCompanionDuringAnimation::Pause(engine::Animator& animator, bool pause)
{
    if (!m_companionBehaviour)
        if (const engine::SceneObject* body = animator.GetObject()->Parent())
            m_companionBehaviour = body->GetComponent<CompanionBehaviour>();
    if (m_companionBehaviour)
        m_companionBehaviour->SetCompanionPaused(pause);
}
