#pragma once

#include "graphics/quality/DeviceQuality.h"

/// Phones: weaker ones begin on a lower quality, and draw a smaller picture.
class DeviceQualityAndroid : public DeviceQuality
{
public:
    static constexpr std::string_view DEVICE_TIER_DATA_PATH = "GraphicsDeviceTiers";

    DeviceQualityAndroid();

    QualitySetting DefaultQualitySetting() const override;
    void ApplyDefaultQualitySetting() override;
    float GetGameScaleFactor(QualitySetting quality) const override;
    float GetUIScaleFactor(QualitySetting quality) const override;
    void SetupGameScaleFactor(float factor) override;
    void SetupUIScaleFactor(float factor) override;
    int GetNativeScreenHeight() const override { return m_baseHeight; }
    int GetNativeScreenWidth() const override { return m_baseWidth; }
    /// The higher, the weaker.
    int GetDeviceScore() const override;
    int GetGraphicsDeviceScore() const override;
    bool TakesFrameRateFromProfile() const override { return true; }

protected:
    TargetFrameRate WantedFrameRate() const override;

private:
    void SetResolution(float factor, std::string_view what);

    int m_baseHeight;
    int m_baseWidth;
    float m_baseDPI;
};

/// A desktop that runs the phones' game. It can do anything.
class DeviceQualityAndroidPC : public DeviceQualityAndroid
{
public:
    DeviceQualityAndroidPC();

    QualitySetting DefaultQualitySetting() const override { return QualitySetting::Max; }
    int GetDeviceScore() const override { return 0; }
};
