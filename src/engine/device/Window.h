#pragma once

#include <optional>
#include <string>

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

    /// A box of the desktop's own, also before there is a window. Waits until the player has closed it.
    static void ShowMessage(const std::string& title, const std::string& text);

    static bool ShowsCursor();
    static void SetShowsCursor(bool shows);
};

} // namespace engine
