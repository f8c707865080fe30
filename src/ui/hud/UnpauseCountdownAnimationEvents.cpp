/*
 * Slows time when the countdown after a pause starts, and at its end restores the display's pace
 * and reports to it.
 */
#include "ui/hud/UnpauseCountdownAnimationEvents.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "ui/hud/UIHUD.h"

#include <algorithm>

void UnpauseCountdownAnimationEvents::Describe(engine::TypeBuilder<UnpauseCountdownAnimationEvents>& type)
{
    type.Field("m_hud", &UnpauseCountdownAnimationEvents::m_hud)
        .Field("m_timeScale", &UnpauseCountdownAnimationEvents::m_timeScale)
        .Method("OnCountdownStart", &UnpauseCountdownAnimationEvents::OnCountdownStart)
        .Method("OnCountdownEnd", &UnpauseCountdownAnimationEvents::OnCountdownEnd);
}

void UnpauseCountdownAnimationEvents::OnCountdownStart()
{
    // The smaller value wins, so the countdown can't speed the world up: a pace of 1 gives 0.03 by
    // default, a pace of 0 stays 0.
    engine::Time::SetScale(std::min(m_timeScale, m_hud->Pace())); // a lesson may stand still
}

void UnpauseCountdownAnimationEvents::OnCountdownEnd()
{
    // Set before the display is told, so that it can still change the scale in its own handling.
    engine::Time::SetScale(m_hud->Pace());
    m_hud->OnUnpauseCountdownComplete();
}
