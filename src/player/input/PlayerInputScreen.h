/*
 * Holds the pressed state of three on-screen buttons between a press and its release, for
 * UpdateInput to read.
 */
#pragma once

#include "player/input/PlayerInput.h"

/// Buttons on the screen to shoot, throw and swap.
class PlayerInputScreen : public PlayerInput
{
    ENGINE_TYPE(PlayerInputScreen, PlayerInput)

public:
    void UpdateInput(bool movementEnabled) override;

    // Unlike the other two presses, this one also counts as a tap.
    void OnAttackButtonDown();
    void OnAttackButtonUp() { m_attackButtonOn = false; }
    void OnGrenadeButtonDown() { m_grenadeButtonOn = true; }
    void OnGrenadeButtonUp() { m_grenadeButtonOn = false; }
    void OnWeaponSwapButtonDown() { m_weaponSwapButtonOn = true; }
    void OnWeaponSwapButtonUp() { m_weaponSwapButtonOn = false; }

private:
    // True for as long as the button is held, over however many updates.
    bool m_attackButtonOn = false;
    bool m_grenadeButtonOn = false;
    bool m_weaponSwapButtonOn = false;
};
