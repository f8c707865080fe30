#include "game/triggers/IsBehindPlayerTrigger.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"

void IsBehindPlayerTrigger::Describe(engine::TypeBuilder<IsBehindPlayerTrigger>& type)
{
    type.Field("m_onBehindPlayerEvent", &IsBehindPlayerTrigger::m_onBehindPlayerEvent);
}

void IsBehindPlayerTrigger::OnUpdate()
{
    const float player = GameContext::Instance()->PlayerMovement->Transform().Position().z;
    if (m_hasTriggered || Transform().Position().z >= player)
        return;
    m_hasTriggered = true;
    m_onBehindPlayerEvent.Raise();
}
