#pragma once

#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"
#include "zombies/boss/BossAbilitySetDefinition.h"

class Boss;

/// Lets the boss do one thing after the other as long as a phase lasts, from when it has taken its place.
class BossAbilityHandler : public engine::Component
{
    ENGINE_TYPE(BossAbilityHandler, engine::Component)

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void StartNext();
    void EndCurrent();
    void OnStateChanged();

    engine::Ref<Boss> m_boss;
    const BossAbilitySetDefinition::AbilitySequenceOption* m_currentAbility = nullptr; // lies in a set of the same boss
    float m_currentAbilityTimer = Utils::NoTimerRunning;                               // seconds until the next one
};
