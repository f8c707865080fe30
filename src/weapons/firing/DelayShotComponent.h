#pragma once

#include "engine/animation/NameHash.h"
#include "weapons/WeaponComponent.h"

#include <string>

/// Charges before each shot. Once begun, the shot comes whether or not the trigger is still held.
class DelayShotComponent : public WeaponComponent
{
    ENGINE_TYPE(DelayShotComponent, WeaponComponent)

public:
    static constexpr engine::NameHash PARAM_DELAY_TIME = "DelayTime";

    void WeaponAction(bool) override { m_percentToShot = 0.0f; }
    bool CanTriggerWeapon(bool) override { return m_percentToShot == 1.0f; }
    bool CanReleaseTrigger() override { return m_percentToShot == 0.0f; }
    /// Charging is part of the wait between two shots.
    void WeaponCooldown(float& seconds) override;
    void OnEquip() override;
    void OnPutAwayWeapon() override { m_percentToShot = 0.0f; }
    void OnUnequip() override { m_percentToShot = 0.0f; }

protected:
    void OnUpdate() override;

private:
    float Delay() const;
    bool ReadyToAttack() const;

    std::string m_delayAnimationName; // ending of the clip that shows it
    float m_percentToShot = 0.0f;     // 0 to 1
};
