#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"
#include "zombies/boss/BossMovement.h"
#include "zombies/boss/ValueBasedOnHealth.h"

class Boss;
class BossAbilitySetDefinition;

/// Lets the boss keep far and come close by turns. The clock runs while the player does.
class BossStateManager : public engine::Component
{
    ENGINE_TYPE(BossStateManager, engine::Component)

public:
    struct StateDefinition
    {
        ENGINE_RECORD(StateDefinition)

        BossMovement::MovementDefinition MovementDefintion;
        engine::Ref<BossAbilitySetDefinition> AbilityDefinition;
        bool IsImmune = false;
        ValueBasedOnHealthFloat m_timeInMode;   // seconds
        ValueBasedOnHealthFloat m_timeVarience; // seconds, added twice
    };

    engine::Event<const StateDefinition&> OnStateChanged;
    /// The boss is where the phase wants it.
    engine::Event<> OnTransitionFinished;

    const StateDefinition& CurrentState() const { return m_isClose ? m_closeDefintion : m_farDefintion; }
    float TimeLeftInState() const { return m_currentTime; } // seconds
    /// One of the two phases. The first has a length of its own.
    void SetState(const StateDefinition& definition, bool firstState);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<Boss> m_boss;
    StateDefinition m_closeDefintion;
    StateDefinition m_farDefintion;
    float m_firstStateDuration = 7.0f; // seconds
    bool m_isClose = false;
    float m_currentTime = Utils::NoTimerRunning;
};
