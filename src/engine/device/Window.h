#pragma once

#include <optional>

namespace engine
{

struct Image;

/// What a desktop puts around the picture. All of it can be called without a window; then nothing shows.
class Window
{
public:
    static void SetIcon(const Image& icon);
    /// The player cannot drag it smaller than this, in the desktop's points.
    static void SetLeastSize(int width, int height);
    /// Nothing until the player has chosen; kept for the next start, also without a window.
    static std::optional<bool> ChosenFullScreen();
    static bool IsFullScreen();
    static void SetFullScreen(bool full);

    static bool ShowsCursor();
    static void SetShowsCursor(bool shows);
};

} // namespace engine
