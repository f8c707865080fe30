#include "ui/hud/UnpauseCountdownAnimationEvents.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "ui/hud/UIHUD.h"

void UnpauseCountdownAnimationEvents::Describe(engine::TypeBuilder<UnpauseCountdownAnimationEvents>& type)
{
    type.Field("m_hud", &UnpauseCountdownAnimationEvents::m_hud)
        .Field("m_timeScale", &UnpauseCountdownAnimationEvents::m_timeScale)
        .Method("OnCountdownStart", &UnpauseCountdownAnimationEvents::OnCountdownStart)
        .Method("OnCountdownEnd", &UnpauseCountdownAnimationEvents::OnCountdownEnd);
}

void UnpauseCountdownAnimationEvents::OnCountdownStart()
{
    engine::Time::SetScale(m_timeScale);
}

void UnpauseCountdownAnimationEvents::OnCountdownEnd()
{
    engine::Time::SetScale(m_hud->Pace());
    m_hud->OnUnpauseCountdownComplete();
}
