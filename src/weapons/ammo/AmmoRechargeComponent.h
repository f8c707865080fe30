#pragma once

#include "base/Enum.h"
#include "engine/events/Event.h"
#include "weapons/WeaponComponent.h"

#include <cstdint>

/// Gives a weapon its rounds back, one after the other.
class AmmoRechargeComponent : public WeaponComponent
{
    ENGINE_TYPE(AmmoRechargeComponent, WeaponComponent)

public:
    /// Where the weapon has to be.
    enum class WeaponState : int32_t
    {
        Equipped,
        Holstered,
        Any,
    };
    ENUM_NAMES_IN_CLASS(WeaponState, Equipped, Holstered, Any)

    enum class AmmoLocation : int32_t
    {
        Clip,
        Stored,
    };
    ENUM_NAMES_IN_CLASS(AmmoLocation, Clip, Stored)

    engine::Event<> OnAmmoIncrement;
    engine::Event<> OnTimerReset;

    bool IsRecharging() const { return m_isRecharging; }
    float RechargeRate() const; // seconds for each round

    void WeaponAction(bool triggerHeld) override;
    void ProcessWhileHolstered() override;

protected:
    void OnUpdate() override;

private:
    void UpdateState();
    bool ShouldRechargeAmmo() const;
    void UpdateRechargeTimer();
    void IncrementAmmo(int amount);

    WeaponState m_weaponState = WeaponState::Any;
    AmmoLocation m_ammoToRestore = AmmoLocation::Stored;
    bool m_resetTimerOnShot = false;

    float m_currentTimer = 0.0f; // seconds since the last round
    bool m_isRecharging = false;
};
