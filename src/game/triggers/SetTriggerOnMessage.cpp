/*
 * Registers OnParticlesIncoming so that it can be called by name, and passes the configured
 * trigger on to the animator, which has to be assigned.
 */
#include "game/triggers/SetTriggerOnMessage.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"

void SetTriggerOnMessage::Describe(engine::TypeBuilder<SetTriggerOnMessage>& type)
{
    type.Field("m_animator", &SetTriggerOnMessage::m_animator)
        .Field("m_trigger", &SetTriggerOnMessage::m_trigger)
        .Method("OnParticlesIncoming", &SetTriggerOnMessage::OnParticlesIncoming);
}

void SetTriggerOnMessage::OnParticlesIncoming()
{
    m_animator->SetTrigger(m_trigger);
}
