#pragma once

#include "tutorial/tips/NUFContextualRunTip.h"

/// Looks at the player's weapons when they get them: after the opening, or from a crate of the competitive daily mode.
class NUFContextualWeaponTip : public NUFContextualRunTip
{
    ENGINE_TYPE_PLAIN(NUFContextualWeaponTip, NUFContextualRunTip)

public:
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    virtual void OnWeaponsReady() = 0;
    bool IsInSlot(int slot, std::string_view weaponName) const;
};

/// The Auditor's selector between bursts and automatic fire. Using it closes the tip at once; who doesn't care to can
/// go on a little later.
class NUFContextualARC11 : public NUFContextualWeaponTip
{
    ENGINE_TYPE(NUFContextualARC11, NUFContextualWeaponTip)

protected:
    void OnWeaponsReady() override;

private:
    static constexpr std::string_view m_weaponName = "AssaultRifle06";

    engine::Routine Explain();
    engine::Routine ExplainOnceEquipped();

    // Seconds
    float m_popupDelay = 0.68f;
    float m_continueButtonDelay = 5.0f;
    float m_autoSkipTime = 20.0f;
};

/// The Verger's bayonet.
class NUFContextualBayonet : public NUFContextualWeaponTip
{
    ENGINE_TYPE(NUFContextualBayonet, NUFContextualWeaponTip)

protected:
    void OnWeaponsReady() override;

private:
    static constexpr std::string_view CarbineWeaponName = "Rifle04";

    engine::Routine Explain();

    // Seconds
    float m_postInvincibilityLength = 3.0f;
    float m_continueButtonDelay = 3.5f;
    float m_autoSkipTime = 20.0f;
    float m_popupDelay = 0.68f;
};

/// Weapons that have to wind up before they fire.
class NUFContextualHoldToFire : public NUFContextualWeaponTip
{
    ENGINE_TYPE(NUFContextualHoldToFire, NUFContextualWeaponTip)

public:
    NUFContextualHoldToFire() { m_stopsAttacks = false; }

protected:
    void OnWeaponsReady() override;

private:
    engine::Routine Explain();
    engine::Routine ExplainOnceEquipped();

    float m_autoSkipTime = 20.0f; // seconds
};
