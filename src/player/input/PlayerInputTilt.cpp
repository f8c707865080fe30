/*
 * Steers by the sideways part of the device's acceleration, measured against the tilt that counts
 * as full. That range is worked out once, on creation, from the size of the screen.
 */
#include "player/input/PlayerInputTilt.h"

#include "core/application/ScreenUtils.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

void PlayerInputTilt::Describe(engine::TypeBuilder<PlayerInputTilt>& type)
{
    type.Field("tiltRangeConstant", &PlayerInputTilt::m_tiltRangeConstant)
        .Field("tiltRangeVariable", &PlayerInputTilt::m_tiltRangeVariable);
}

void PlayerInputTilt::OnCreate()
{
    // Pixels divided by the density give inches. With the defaults of 0.35 and 0 for each inch the
    // range is 0.35 on any screen.
    const int diagonal = static_cast<int>(std::hypot(engine::Screen::Width(), engine::Screen::Height())); // pixels
    m_tiltRange =
        m_tiltRangeConstant + static_cast<float>(diagonal) / Brenzo::Core::ScreenUtils::DPI() * m_tiltRangeVariable;
}

void PlayerInputTilt::UpdateInput(bool movementEnabled)
{
    // At a range of 0.35 a reading of 0.175 steers half way, and from 0.35 on fully.
    HorizontalInput = std::clamp(engine::Input::Acceleration().x / m_tiltRange, -1.0f, 1.0f);
    if (!engine::Approximately(HorizontalInput, 0.0f))
        LastMovementInputFromGamepad = false;
    PlayerInputScreen::UpdateInput(movementEnabled);
}
