#pragma once

#include "graphics/quality/DeviceQuality.h"

/// A desktop: the picture is as large as its window, and is drawn as often as the display shows one.
class DeviceQualityPC : public DeviceQuality
{
public:
    DeviceQualityPC();

    /// The lowest where the processor has to paint each pixel.
    QualitySetting DefaultQualitySetting() const override;
    int GetNativeScreenHeight() const override;
    int GetNativeScreenWidth() const override;
};
