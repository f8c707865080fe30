/*
 * Switches a target object on or off, or calls a method on it by name, when a collider enters.
 */
#include "game/triggers/TriggerBehaviour.h"

#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"

void TriggerBehaviour::Describe(engine::TypeBuilder<TriggerBehaviour>& type)
{
    type.Field("m_triggerAction", &TriggerBehaviour::m_triggerAction)
        .Field("m_targetObject", &TriggerBehaviour::m_targetObject)
        .Field("m_tagSpecific", &TriggerBehaviour::m_tagSpecific)
        .Field("m_triggerTag", &TriggerBehaviour::m_triggerTag)
        .Field("m_message", &TriggerBehaviour::m_message);
}

void TriggerBehaviour::OnTriggerEnter(engine::Collider& other)
{
    // Unless the trigger is tag-specific, everybody counts and the tag is not looked at.
    if (m_tagSpecific && !other.GetObject()->HasTag(m_triggerTag))
        return;
    // Both switching actions share one call: the comparison is true for ENABLE and false for
    // DISABLE.
    if (m_triggerAction != TRIGGER_ACTION::SEND_MESSAGE)
        m_targetObject->SetActive(m_triggerAction == TRIGGER_ACTION::ENABLE);
    else if (!engine::Send(*m_targetObject, m_message))
        engine::Log::Error(Path() + ": nothing on " + m_targetObject->Path() + " has a method \"" + m_message + "\"");
}
