/*
 * Finds the window through SDL's current OpenGL context instead of a stored pointer, so a call
 * reaches it only from the thread where that context is current. Without a window the full screen
 * choice still goes to the preferences and the cursor's state to a variable here, while icon and
 * least size are dropped.
 */
#include "engine/device/Window.h"

#include "engine/assets/Preferences.h"
#include "engine/log/Log.h"
#include "engine/picture/GraphicsContext.h"
#include "engine/picture/Image.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

namespace engine
{

namespace
{

constexpr std::string_view FullScreenKey = "FullScreen"; // of the preferences

bool g_showsCursor = true;

SDL_Window* OpenWindow()
{
    return SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GL_GetCurrentWindow() : nullptr;
}

} // namespace

void Window::SetIcon(const Image& icon)
{
    SDL_Window* window = OpenWindow();
    SDL_Surface* surface =
        window ? SDL_CreateRGBSurfaceWithFormat(0, icon.width, icon.height, 32, SDL_PIXELFORMAT_RGBA32) : nullptr;
    if (!surface)
        return;
    const int rowBytes = icon.width * 4;
    // For an icon 32 high, row 0 of the surface takes row 31 of the image. The surface advances by
    // its pitch, because SDL may pad its rows; the image's rows are packed.
    for (int row = 0; row < icon.height; ++row) // ours count from the bottom
        std::copy_n(icon.pixels.begin() + (icon.height - 1 - row) * rowBytes, rowBytes,
                    static_cast<uint8_t*>(surface->pixels) + row * surface->pitch);
    // SDL keeps a copy of its own, so the surface can go at once.
    SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

void Window::SetLeastSize(int width, int height)
{
    if (SDL_Window* window = OpenWindow())
        SDL_SetWindowMinimumSize(window, width, height);
}

std::optional<bool> Window::ChosenFullScreen()
{
    return Preferences::Has(FullScreenKey) ? std::optional(Preferences::GetInt(FullScreenKey) != 0) : std::nullopt;
}

bool Window::IsFullScreen()
{
    SDL_Window* window = OpenWindow();
    // SDL_WINDOW_FULLSCREEN_DESKTOP contains this bit too, so either kind of full screen counts.
    return window ? SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN : ChosenFullScreen().value_or(false);
}

void Window::SetFullScreen(bool full)
{
    SDL_Window* window = OpenWindow();
    // A failed switch returns before the preference is written, so the earlier choice stays.
    if (window && SDL_SetWindowFullscreen(window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
        return Log::Warning(std::string("Full screen can't be switched: ") + SDL_GetError());
    Preferences::SetInt(FullScreenKey, full);
}

void Window::ShowMessage(const std::string& title, const std::string& text)
{
    if (GraphicsContext::HasDisplay())
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), OpenWindow());
}

bool Window::ShowsCursor()
{
    return g_showsCursor;
}

void Window::SetShowsCursor(bool shows)
{
    if (std::exchange(g_showsCursor, shows) != shows && OpenWindow())
        SDL_ShowCursor(shows ? SDL_ENABLE : SDL_DISABLE);
}

} // namespace engine
