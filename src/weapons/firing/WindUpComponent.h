#pragma once

#include "weapons/WeaponComponent.h"

struct WindUpData;

/// Spins up while the trigger is held, and fires only at full speed.
class WindUpComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(WindUpComponent, WeaponComponent)

public:
    const WindUpData& CurrentData() const;
    bool Incrementing() const { return m_incrementing; }
    void IncrementWindUpState(float value);

    bool CanTriggerWeapon(bool) override { return m_currentWindUpState == 1.0f; }
    void OnPutAwayWeapon() override { Stop(); }
    void OnUnequip() override { Stop(); }

protected:
    void OnUpdate() override;

private:
    void Stop();

    float m_currentWindUpState = 0.0f; // 0 to 1
    bool m_incrementing = false;
};
