#pragma once

#include "player/input/PlayerInputScreen.h"

/// Steers by tilting the device.
class PlayerInputTilt : public PlayerInputScreen
{
    ENGINE_TYPE(PlayerInputTilt, PlayerInputScreen)

public:
    /// The tilt that steers fully, as a share of gravity.
    float TiltRange() const { return m_tiltRange; }

    void UpdateInput(bool movementEnabled) override;

protected:
    void OnCreate() override;

private:
    float m_tiltRangeConstant = 0.35f;
    float m_tiltRangeVariable = 0.0f; // for each inch of the screen's diagonal
    float m_tiltRange = 0.35f;
};
