#pragma once

#include "weapons/WeaponComponent.h"

/// The player has to work the weapon after every so many rounds, and waits longer then.
class PumpBetweenShotsComponent : public WeaponComponent
{
    ENGINE_TYPE(PumpBetweenShotsComponent, WeaponComponent)

public:
    int AmmoIncrement() const { return m_ammoIncrement; }
    /// Whether as many rounds are loaded as between two pumps.
    bool AtFullAmmo() const;
    /// Gives the rounds of a half-fired increment back to the reserve.
    void ForceClipToFUll();

    void WeaponCooldown(float& seconds) override;

private:
    bool IsWholeIncrement(int rounds) const;
    int SpentRounds() const; // out of the clip
    void ShowPump(bool pump);

    int m_ammoIncrement = 1;                  // rounds; −1: pump after each
    float m_timeBetweenShotMultiplier = 1.0f; // of the wait when it is pumped
};
