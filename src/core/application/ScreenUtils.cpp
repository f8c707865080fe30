/*
 * Reports the device's own size and shrinks the picture below it on request. The limit setters and
 * the reset go through SetResolution, which also raises the change event.
 */
#include "core/application/ScreenUtils.h"

#include "engine/device/Screen.h"

namespace Brenzo::Core
{

int32_t ScreenUtils::NativeWidth()
{
    return engine::Screen::DeviceWidth();
}

int32_t ScreenUtils::NativeHeight()
{
    return engine::Screen::DeviceHeight();
}

engine::Rect ScreenUtils::NativeSafeArea()
{
    return engine::Screen::SafeArea();
}

float ScreenUtils::DPI()
{
    // The device's density shrinks with the picture: 960 pixels across a 1920 pixel screen of 400
    // dots per inch give 200.
    const float pictureScale = static_cast<float>(engine::Screen::Width()) / static_cast<float>(NativeWidth());
    return engine::Screen::DotsPerInch() * pictureScale;
}

void ScreenUtils::SetMaxWidthScreenResolution(int32_t maxWidth)
{
    if (maxWidth >= NativeWidth())
        return;
    // Divided as floats, since integers would lose the fraction: for 2000 by 1000 and a limit of
    // 1000, 0.5 gives a height of 500.
    const float shape = static_cast<float>(NativeHeight()) / static_cast<float>(NativeWidth());
    SetResolution(maxWidth, static_cast<int32_t>(shape * static_cast<float>(maxWidth)));
}

void ScreenUtils::SetMaxHeightScreenResolution(int32_t maxHeight)
{
    if (maxHeight >= NativeHeight())
        return;
    const float shape = static_cast<float>(NativeWidth()) / static_cast<float>(NativeHeight());
    SetResolution(static_cast<int32_t>(shape * static_cast<float>(maxHeight)), maxHeight);
}

void ScreenUtils::ResetToNativeResolution()
{
    if (NativeWidth() != engine::Screen::Width())
        SetResolution(NativeWidth(), NativeHeight());
}

void ScreenUtils::SetResolution(int32_t width, int32_t height)
{
    // The size is set before listeners are told.
    engine::Screen::SetResolution(width, height);
    OnScreenResolutionChanged.Raise();
}

} // namespace Brenzo::Core
