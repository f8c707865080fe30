#pragma once

#include "base/Enum.h"

/// In which direction texts run.
enum class BidiMode : uint8_t
{
    Off,            // left to right, and letters stay as they are written
    DetectFromText, // each paragraph by its letters
    LeftToRight,
    RightToLeft,
};
ENUM_NAMES(BidiMode, Off, DetectFromText, LeftToRight, RightToLeft)

/// For all texts that follow the player's language. Only `Localisation` changes it.
inline BidiMode s_globalBidiMode = BidiMode::Off;
