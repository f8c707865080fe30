#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponent.h"

#include <cstdint>

class AmmoComponent;
struct IntervalTiggerData;

/// For weapons with a tank: keeps them firing after the trigger went up, until a whole interval is spent.
class IntervalTriggerComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(IntervalTriggerComponent, WeaponComponent)

public:
    enum class AttackState : int32_t
    {
        Idle,
        AttackingDown, // the trigger is held
        AttackingUp,   // fires on by itself
    };
    ENUM_NAMES_IN_CLASS(AttackState, Idle, AttackingDown, AttackingUp)

    bool IsAttacking() const { return m_attackState != AttackState::Idle; }

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void WeaponAction(bool triggerHeld) override;
    bool CanReleaseTrigger() override { return !Enabled() || !IsAttacking(); }
    void ActionReleased() override;
    void OnUnequip() override { ActionReleased(); }

protected:
    void OnLateUpdate() override;

private:
    static constexpr float Nothing = -1.0f;

    const IntervalTiggerData& Data() const;
    AmmoComponent* Ammunition() const;
    /// At which it stops.
    float TargetAmount(float amount) const;
    void Stop();

    AttackState m_attackState = AttackState::Idle;
    float m_previousAmmo = Nothing; // when the trigger was last held
    float m_startingAmmo = Nothing; // when the attack began
};
