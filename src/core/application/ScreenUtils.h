#pragma once

#include "engine/events/Event.h"
#include "engine/maths/Geometry.h"

#include <cstdint>

namespace Brenzo::Core
{

/// The screen's own size, and pictures smaller than it, which large screens may need to keep up with the game.
class ScreenUtils
{
public:
    // Pixels of the screen itself, however small the picture is.
    static int32_t NativeWidth();
    static int32_t NativeHeight();
    static engine::Rect NativeSafeArea();

    /// Pixels of the picture per inch: distances of touches divided by this are the same on every screen.
    static float DPI();

    /// Keeps the screen's shape. A limit that the screen does not reach changes nothing.
    static void SetMaxWidthScreenResolution(int32_t maxWidth);
    static void SetMaxHeightScreenResolution(int32_t maxHeight);
    static void ResetToNativeResolution();

    static inline engine::Event<> OnScreenResolutionChanged;

private:
    static void SetResolution(int32_t width, int32_t height);
};

} // namespace Brenzo::Core
