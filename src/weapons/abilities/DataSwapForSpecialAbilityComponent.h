#pragma once

#include "utils/timing/Timers.h"
#include "weapons/abilities/DataSwapComponent.h"

/// One shot as another weapon would fire it, and then a rest. It costs rounds from the clip, or one of its own charges,
/// which ammunition brings back. A weapon that overheats may set it off.
class DataSwapForSpecialAbilityComponent : public DataSwapComponent
{
    ENGINE_TYPE(DataSwapForSpecialAbilityComponent, DataSwapComponent)

public:
    bool UsesRegularAmmo() const { return m_regularAmmoUsed > 0 || m_useRemainingClip; }
    float CooldownTimer() const { return m_cooldownTimer; }
    void SetCooldownTimer(float seconds) { m_cooldownTimer = seconds; }
    void CooldownFinished() { ShowAvailability(); }

    bool SecondaryFireAvailable() override;
    void TriggerSecondaryFire() override;
    using Super::RefreshHUD;
    void RefreshHUD(bool active) override;
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnAmmoCollected() override;

protected:
    void OnLateUpdate() override;
    bool SwapsTargeter() const override;

private:
    void Pay();
    void FireOnce();

    bool m_forceSwapTargeter = false;             // a targeter of its own, even of the same kind
    float m_whipDuration = Utils::NoTimerRunning; // seconds of rest
    int m_currentAmmoCount = 0;                   // own charges
    int m_regularAmmoUsed = 0;                    // 0: it spends those
    bool m_useRemainingClip = false;

    int m_fullAmmoCount = 0; // as many as it came with
    float m_cooldownTimer = Utils::NoTimerRunning;
};
