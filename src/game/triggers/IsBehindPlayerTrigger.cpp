/*
 * Compares its own z with the player's in each update and raises the event when it changes from
 * ahead to behind.
 */
#include "game/triggers/IsBehindPlayerTrigger.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"

#include <utility>

void IsBehindPlayerTrigger::Describe(engine::TypeBuilder<IsBehindPlayerTrigger>& type)
{
    type.Field("m_onBehindPlayerEvent", &IsBehindPlayerTrigger::m_onBehindPlayerEvent);
}

void IsBehindPlayerTrigger::OnUpdate()
{
    const float player = GameContext::Instance()->PlayerMovement->Transform().Position().z;
    // Stores the new answer and returns the last one. Standing at 12, with the player at 10 and
    // then 13, it goes from true to false; equal z still counts as ahead.
    const bool wasAhead = std::exchange(m_isAhead, Transform().Position().z >= player);
    if (wasAhead && !m_isAhead)
        m_onBehindPlayerEvent.Raise();
}
