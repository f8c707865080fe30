/*
 * Passes a trigger name to the player's animation, either the one in the field or one that the
 * caller gives. Both ways are registered, so they can be called by name.
 */
#include "game/triggers/TriggerPlayerAnimation.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"

void TriggerPlayerAnimation::Describe(engine::TypeBuilder<TriggerPlayerAnimation>& type)
{
    type.Field("m_playerAnimationTrigger", &TriggerPlayerAnimation::m_playerAnimationTrigger)
        .Method("OnTrigger", &TriggerPlayerAnimation::OnTrigger)
        .Method("TriggerSpecificAnimation", &TriggerPlayerAnimation::TriggerSpecificAnimation);
}

void TriggerPlayerAnimation::TriggerSpecificAnimation(std::string trigger)
{
    constexpr float KeepSpeed = -1.0f;
    // An empty name is passed over, so a component whose field was left blank does nothing.
    if (!trigger.empty())
        GameContext::Instance()->PlayerAnimation->SetTriggers(trigger, true, KeepSpeed);
}
