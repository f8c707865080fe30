/*
 * Alternates the boss between a far and a close phase on a countdown, beginning far. SetState
 * picks the phase, loads the clock and raises OnStateChanged; OnUpdate runs the clock down and
 * calls SetState with the other phase when it ends. m_isClose is the sole record of the phase, and
 * CurrentState derives the definition from it.
 */
#include "zombies/boss/BossStateManager.h"

#include "engine/time/Time.h"
#include "game/RunState.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossAbilitySetDefinition.h"

void BossStateManager::StateDefinition::Describe(engine::TypeBuilder<StateDefinition>& type)
{
    type.Field("MovementDefintion", &StateDefinition::MovementDefintion)
        .Field("AbilityDefinition", &StateDefinition::AbilityDefinition)
        .Field("IsImmune", &StateDefinition::IsImmune)
        .Field("m_timeInMode", &StateDefinition::m_timeInMode)
        .Field("m_timeVarience", &StateDefinition::m_timeVarience);
}

void BossStateManager::Describe(engine::TypeBuilder<BossStateManager>& type)
{
    type.Field("m_boss", &BossStateManager::m_boss)
        .Field("m_closeDefintion", &BossStateManager::m_closeDefintion)
        .Field("m_farDefintion", &BossStateManager::m_farDefintion)
        .Field("m_firstStateDuration", &BossStateManager::m_firstStateDuration);
}

void BossStateManager::OnCreate()
{
    SetState(m_farDefintion, true);
}

void BossStateManager::SetState(const StateDefinition& definition, bool firstState)
{
    // The address decides, not the contents: a copy of the close definition would count as far.
    m_isClose = &definition == &m_closeDefintion;
    // Read at the change for the health tier of that moment, so later damage does not alter a
    // running phase.
    m_currentTime =
        firstState ? m_firstStateDuration : definition.m_timeInMode.Value() + 2.0f * definition.m_timeVarience.Value();
    // Raised last, so that listeners who ask for CurrentState or TimeLeftInState get the new
    // phase.
    OnStateChanged.Raise(CurrentState());
}

void BossStateManager::OnUpdate()
{
    if (!Utils::IsPlayerActive() || m_boss->PausedStateUpdate())
        return;
    if (GetObject()->Parent()) // the ground that it appeared on stays behind
        GetObject()->SetParent(nullptr);
    if (Utils::UpdateTimer(m_currentTime, engine::Time::Delta()))
        SetState(m_isClose ? m_farDefintion : m_closeDefintion, false);
}
