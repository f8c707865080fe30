#pragma once

#include "utils/timing/Timers.h"
#include "weapons/WeaponComponent.h"

/// Lets a control bring out another weapon for a while, full, every so often.
class EquipTempWeaponComponent : public WeaponComponent
{
    ENGINE_TYPE(EquipTempWeaponComponent, WeaponComponent)

public:
    int WeaponIndex() const { return m_weaponIndex; }
    bool IsAvailable() const { return !Utils::IsTimerRunning(m_coolDownTimer); }
    void ActivateWeaponOnClick();

protected:
    void OnUpdate() override;

private:
    int m_weaponIndex = 0;
    float m_coolDown = 0.0f; // seconds
    float m_coolDownTimer = 0.0f;
};
