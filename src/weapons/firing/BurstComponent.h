#pragma once

#include "weapons/WeaponComponent.h"

struct BurstData;

/// Fires some quick shots for each pull of the trigger, then waits for the next one.
class BurstComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(BurstComponent, WeaponComponent)

public:
    void WeaponAction(bool triggerHeld) override;
    bool CanTriggerWeapon(bool triggerHeld) override { return !triggerHeld || InBurst(); }
    bool CanReleaseTrigger() override;
    void ActionReleased() override;
    void ReloadFinished() override { m_burstShotsFired = 0; }
    /// The rest of a burst must not go off when the weapon comes out again.
    void OnUnequip() override { m_burstShotsFired = 0; }

private:
    const BurstData& Data() const;
    bool InBurst() const;
    void EndBurst();

    int m_burstShotsFired = 0;
};
