/*
 * Passes a trigger named by the caller on to another animator, and does nothing if none is set.
 */
#include "ui/widgets/animation/SendScreenShake.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"

void SendScreenShake::Describe(engine::TypeBuilder<SendScreenShake>& type)
{
    type.Field("m_resultsAnimator", &SendScreenShake::m_resultsAnimator)
        .Method("SendTrigger", &SendScreenShake::SendTrigger);
}

void SendScreenShake::SendTrigger(std::string trigger)
{
    if (m_resultsAnimator)
        m_resultsAnimator->SetTrigger(trigger);
}
