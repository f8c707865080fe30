#pragma once

#include "weapons/WeaponComponent.h"

/// Heats up while the weapon fires. Once too hot, it neither fires nor aims until it has cooled.
class OverheatingComponent : public WeaponComponent
{
    ENGINE_TYPE(OverheatingComponent, WeaponComponent)

public:
    void WeaponAction(bool) override { m_state = HeatingState::HEATING; }
    void ActionReleased() override { m_state = HeatingState::COOLING; }
    /// The weapon will not hear of the trigger again.
    void OnUnequip() override { ActionReleased(); }
    bool CanTriggerWeapon(bool) override { return !m_overheated; }
    bool CanAimWeapon(bool) override { return !m_overheated; }

protected:
    void OnLateUpdate() override;

private:
    enum class HeatingState
    {
        IDLE,
        HEATING,
        COOLING,
    };

    void Heat(float amount);
    void Cool(float amount);

    float m_heatReset = 0.0f; // at which it works again

    bool m_overheated = false;
    float m_currentHeat = 0.0f; // 0 to 1
    HeatingState m_state = HeatingState::IDLE;
};
