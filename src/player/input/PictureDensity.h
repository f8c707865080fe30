#pragma once

#include "engine/device/Screen.h"

/// How many pixels of the picture, which may be coarser than the device's, make an inch.
inline float PictureDotsPerInch()
{
    using engine::Screen;
    return Screen::DotsPerInch() * static_cast<float>(Screen::Width()) / static_cast<float>(Screen::DeviceWidth());
}
