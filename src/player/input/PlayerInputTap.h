/*
 * Remembers which of two side buttons are held, on top of the shoot, throw and swap buttons it
 * inherits.
 */
#pragma once

#include "player/input/PlayerInputScreen.h"

/// Steers with a button for each side.
class PlayerInputTap : public PlayerInputScreen
{
    ENGINE_TYPE(PlayerInputTap, PlayerInputScreen)

public:
    void UpdateInput(bool movementEnabled) override;

    void OnLeftButtonDown();
    void OnLeftButtonUp() { m_leftButtonOn = false; }
    void OnRightButtonDown();
    void OnRightButtonUp() { m_rightButtonOn = false; }

private:
    // With two fingers both flags can be true at once.
    bool m_leftButtonOn = false;
    bool m_rightButtonOn = false;
};
