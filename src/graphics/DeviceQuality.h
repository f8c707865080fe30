#pragma once

#include "base/StandIn.h"
#include "graphics/QualitySetting.h"

/// What a device can do at each quality. Every device is alike yet.
STAND_IN class DeviceQuality
{
public:
    QualitySetting CurrentQualitySetting() const { return QualitySetting::Max; }
    /// What the engine calls it.
    static const char* GetKrellQualityFromQualitySetting(QualitySetting quality)
    {
        using enum QualitySetting;
        return quality == Low ? "Good" : quality == Medium ? "Beautiful" : quality == High ? "Fantastic" : "Max";
    }
    // How large the picture is, as a share of the screen. On very wide ones it leaves the interface 700 units of
    // height.
    float GetUIScaleFactor(QualitySetting) const { return 0.75f; }
    float GetGameScaleFactor(QualitySetting) const { return 0.75f; }
};
