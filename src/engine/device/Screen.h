#pragma once

#include "engine/maths/Geometry.h"

namespace engine
{

/// The picture that the player sees, in its own pixels, origin at the bottom left. Touches and screen positions count
/// in them; they may be fewer than the window's.
class Screen
{
public:
    static int Width();
    static int Height();
    /// Changes the picture, not the window.
    static void SetResolution(int width, int height);

    /// What no notch or rounded corner hides, in pixels of the device.
    static Rect SafeArea();
    static float DotsPerInch();
    static int DeviceWidth();
    static int DeviceHeight();

    static void SetKeepsAwake(bool keepsAwake);

    struct Facts
    {
        int width = 1280;
        int height = 720;
        Rect safeArea{0, 0, 1280, 720};
        float dotsPerInch = 96.0f;
    };
    /// Told by the window, or by a test that needs another device. The picture takes the device's size.
    static void SetDevice(const Facts& facts);
};

} // namespace engine
