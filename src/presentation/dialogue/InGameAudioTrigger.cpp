/*
 * Raises one static event, shared by all triggers, when a collider tagged as the player's physics
 * enters; others are ignored, and repeated entries raise it again.
 */
#include "presentation/dialogue/InGameAudioTrigger.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Tags.h"

void InGameAudioTrigger::Describe(engine::TypeBuilder<InGameAudioTrigger>& type)
{
    type.Field("m_data", &InGameAudioTrigger::m_data);
}

void InGameAudioTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        OnTrigger.Raise(*this);
}
