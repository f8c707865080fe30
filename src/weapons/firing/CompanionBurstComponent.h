#pragma once

#include "utils/timing/Timers.h"
#include "weapons/WeaponComponent.h"

/// Lets a soldier's weapon fire the shots of one attack, and then rest before the next.
class CompanionBurstComponent : public WeaponComponent
{
    ENGINE_TYPE(CompanionBurstComponent, WeaponComponent)

public:
    void WeaponAction(bool) override;
    bool CanTriggerWeapon(bool) override;

protected:
    void OnUpdate() override;

private:
    float m_interval = 1.0f; // seconds from the first shot of an attack to that of the next
    float m_intervalTimer = Utils::NoTimerRunning;
    int m_shotsFired = 0; // in this interval
};
