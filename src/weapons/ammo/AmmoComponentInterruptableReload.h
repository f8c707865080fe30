#pragma once

#include "weapons/ammo/AmmoComponentDiscrete.h"

/// Rounds that go in one after the other, as the reload animation shows it. A shot ends the reload at any time.
class AmmoComponentInterruptableReload : public AmmoComponentDiscrete
{
    ENGINE_TYPE(AmmoComponentInterruptableReload, AmmoComponentDiscrete)

public:
    /// The animation put some in.
    void OnAmmoRecieved();
    int AmmoPerReload() const { return m_ammoPerReload; }
    bool FirstReloadDoesntIncrementAmmo() const { return m_firstReloadDoesntIncrementAmmo; }
    bool Interrupted() const { return m_interrupted; }

    void WeaponAction(bool triggerHeld) override;
    void ReloadStart() override;
    void ReloadFinished() override {}
    bool CanThrowGrenade() override;

private:
    void InterruptReload();

    int m_ammoPerReload = 1;                       // rounds at a time
    bool m_firstReloadDoesntIncrementAmmo = false; // the first movement only opens the weapon
    bool m_reloading = false;
    bool m_interrupted = false;
};
