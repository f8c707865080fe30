/*
 * Gives the desktop's answers to the quality base class: scale factors of 1, the screen's density
 * and size, and a default setting.
 */
#include "graphics/quality/DeviceQualityPC.h"

#include "engine/device/Device.h"
#include "engine/device/Screen.h"

DeviceQualityPC::DeviceQualityPC()
{
    GameScaleFactor = UIScaleFactor = 1.0f;
    GameDPI = engine::Screen::DotsPerInch();
}

QualitySetting DeviceQualityPC::DefaultQualitySetting() const
{
    // Anything but None wins over the guess from the drawing hardware below.
    if (AutoTunedQualitySetting != QualitySetting::None)
        return AutoTunedQualitySetting;
    return engine::Device::Get().drawsInSoftware ? QualitySetting::Low : QualitySetting::High;
}

int DeviceQualityPC::GetNativeScreenHeight() const
{
    return engine::Screen::Height();
}

int DeviceQualityPC::GetNativeScreenWidth() const
{
    return engine::Screen::Width();
}
