/*
 * Runs the abilities of the current phase, one option at a time. A finished transition starts the
 * first option, and the timer set in StartNext brings on the later ones. A change of phase ends
 * what is running and stops the timer, so nothing new begins until the boss has arrived again.
 */
#include "zombies/boss/BossAbilityHandler.h"

#include "engine/time/Time.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossStateManager.h"

#include <utility>

void BossAbilityHandler::Describe(engine::TypeBuilder<BossAbilityHandler>& type)
{
    type.Field("m_boss", &BossAbilityHandler::m_boss);
}

void BossAbilityHandler::OnCreate()
{
    BossStateManager& phases = *m_boss->StateManager();
    phases.OnStateChanged.Add(this, [this](const auto&) { OnStateChanged(); });
    phases.OnTransitionFinished.Add(this, &BossAbilityHandler::StartNext);
}

void BossAbilityHandler::OnUpdate()
{
    if (m_boss->PausedStateUpdate())
        return;
    if (m_currentAbility)
        for (const auto& ability : m_currentAbility->Abilities)
            ability->UpdateAbility();
    if (Utils::UpdateTimer(m_currentAbilityTimer, engine::Time::Delta()))
        StartNext();
}

void BossAbilityHandler::StartNext()
{
    EndCurrent();
    const BossStateManager& phases = *m_boss->StateManager();
    BossAbilitySetDefinition* set = phases.CurrentState().AbilityDefinition.get();
    const auto* option = set ? set->GetNextBossAbility() : nullptr;
    // An option has to end before the phase does: one of 5 seconds is dropped with 5 seconds left,
    // and the timer is not set again.
    if (!option || option->Duration() >= phases.TimeLeftInState())
        return;
    m_currentAbility = option;
    for (const auto& ability : option->Abilities)
        ability->OnAbilityStarted(m_boss->Model());
    // Counted from the start: 5 seconds of ability and a cooldown of 3 make 8, and until then the
    // option stays current and gets its updates.
    m_currentAbilityTimer = set->Cooldown() + option->Duration();
}

void BossAbilityHandler::EndCurrent()
{
    if (const auto* ended = std::exchange(m_currentAbility, nullptr))
        for (const auto& ability : ended->Abilities)
            ability->EndAbility();
}

void BossAbilityHandler::OnStateChanged()
{
    m_currentAbilityTimer = Utils::NoTimerRunning;
    EndCurrent();
}
