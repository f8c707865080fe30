#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

struct SDL_Window;

namespace engine
{

/// The OpenGL ES 3.0 context that everything in this folder draws with, and where its pictures are shown: a window, or
/// nowhere on a machine without a display. One exists at a time; it is current on the thread that made it.
class GraphicsContext
{
public:
    struct WindowSettings
    {
        std::string title;
        int width = 1280;
        int height = 720;
        std::optional<bool> fullScreen; // by itself only where the window would not fit on the screen
    };

    /// Whether anybody could see a window.
    static bool HasDisplay();
    /// Both throw base::Error when the machine offers no such context.
    static std::unique_ptr<GraphicsContext> OffScreen();
    static std::unique_ptr<GraphicsContext> InWindow(const WindowSettings& settings);

    virtual ~GraphicsContext();
    GraphicsContext(const GraphicsContext&) = delete;
    GraphicsContext& operator=(const GraphicsContext&) = delete;

    /// Counts the contexts made so far; 0 while there is none. What belongs to an earlier one is gone.
    static uint32_t Current() { return s_current; }

    /// None without a display.
    virtual SDL_Window* Window() const = 0;
    /// Shows what was drawn into the window since the last call, at once or when the display is ready for it.
    virtual void Present(bool waitForDisplay) = 0;

    /// The driver's name for the processor that draws.
    std::string DeviceName() const;

protected:
    GraphicsContext();

private:
    static uint32_t s_current;
};

} // namespace engine
