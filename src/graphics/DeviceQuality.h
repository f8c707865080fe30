#pragma once

#include "base/StandIn.h"
#include "graphics/QualitySetting.h"

/// What a device can do at each quality. Every device is alike yet.
STAND_IN class DeviceQuality
{
public:
    QualitySetting CurrentQualitySetting() const { return m_currentQualitySetting; }
    /// Selects the engine's level of that name; without one nothing changes.
    void ApplyQualitySetting(QualitySetting quality);
    void ApplyDefaultQualitySetting() { ApplyQualitySetting(QualitySetting::High); }
    /// The present one is the player's own choice from now on.
    void SaveProfileQuality() const;
    void LoadAndApplyProfileQuality();
    /// Phones draw as often as the profile says, a desktop as often as its display.
    bool TakesFrameRateFromProfile() const { return false; }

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

private:
    QualitySetting m_currentQualitySetting = QualitySetting::Max;
};
