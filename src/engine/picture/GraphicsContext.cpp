#include "engine/picture/GraphicsContext.h"

#include "base/Errors.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <SDL.h>

#include <malloc.h>

#include <algorithm>
#include <limits>
#include <optional>
#include <string_view>
#include <utility>

namespace engine
{

namespace
{

/// Mesa's surfaceless platform: no display server, no device file, and software drawing when there is no GPU.
class OffScreenContext : public GraphicsContext
{
public:
    OffScreenContext()
    {
        m_display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr);
        if (m_display == EGL_NO_DISPLAY || !eglInitialize(m_display, nullptr, nullptr))
            throw base::Error("Off-screen drawing: EGL offers no surfaceless display");
        eglBindAPI(EGL_OPENGL_ES_API);
        const EGLint attributes[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 0, EGL_NONE};
        m_context = eglCreateContext(m_display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, attributes);
        if (m_context == EGL_NO_CONTEXT || !eglMakeCurrent(m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, m_context))
        {
            Release();
            throw base::Error("Off-screen drawing: no OpenGL ES 3.0 context");
        }
    }
    ~OffScreenContext() override { Release(); }

    SDL_Window* Window() const override { return nullptr; }
    /// While one frame is drawn the next may be made, but no more: they take many megabytes each.
    void Present(bool) override
    {
        const GLsync before = std::exchange(m_waiting, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
        glFlush();
        if (!before)
            return;
        glClientWaitSync(before, 0, GL_TIMEOUT_IGNORED);
        glDeleteSync(before);
    }

private:
    void Release()
    {
        eglMakeCurrent(m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        if (m_context != EGL_NO_CONTEXT)
            eglDestroyContext(m_display, m_context);
        eglTerminate(m_display);
    }

    EGLDisplay m_display = EGL_NO_DISPLAY;
    EGLContext m_context = EGL_NO_CONTEXT;
    GLsync m_waiting = nullptr; // the end of the last frame
};

/// What the desktop's bars and the window's own title leave of the first screen.
SDL_Rect RoomForWindow()
{
    constexpr int titleHeight = 48; // generously: desktops tell it only of a window that is open
    SDL_Rect room{0, 0, std::numeric_limits<int>::max(), std::numeric_limits<int>::max()};
    if (SDL_GetDisplayUsableBounds(0, &room) == 0)
        room.h -= titleHeight;
    return room;
}

class WindowContext : public GraphicsContext
{
public:
    explicit WindowContext(const WindowSettings& settings)
    {
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
            throw base::Error(std::string("Window: ") + SDL_GetError());
        const SDL_Rect room = RoomForWindow();
        const float share = std::min({1.0f, static_cast<float>(room.w) / static_cast<float>(settings.width),
                                      static_cast<float>(room.h) / static_cast<float>(settings.height)});
        const auto fit = [share](int size) { return static_cast<int>(static_cast<float>(size) * share); };
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        const uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                               (settings.fullScreen.value_or(share < 1.0f) ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0u);
        m_window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                    fit(settings.width), fit(settings.height), flags);
        if (m_window)
            m_context = SDL_GL_CreateContext(m_window);
        if (!m_context)
        {
            const std::string reason = SDL_GetError();
            Release();
            throw base::Error("Window: " + reason);
        }
    }
    ~WindowContext() override { Release(); }

    SDL_Window* Window() const override { return m_window; }
    void Present(bool waitForDisplay) override
    {
        if (m_waits != waitForDisplay)
            SDL_GL_SetSwapInterval(waitForDisplay ? 1 : 0);
        m_waits = waitForDisplay;
        SDL_GL_SwapWindow(m_window);
    }

private:
    void Release()
    {
        if (m_context)
            SDL_GL_DeleteContext(m_context);
        if (m_window)
            SDL_DestroyWindow(m_window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    SDL_Window* m_window = nullptr;
    SDL_GLContext m_context = nullptr;
    std::optional<bool> m_waits; // nobody knows how a driver begins
};

} // namespace

uint32_t GraphicsContext::s_current = 0;

namespace
{

/// Software drawing takes and frees many megabytes for each frame. Left to itself the heap would hand them back to the
/// system every time, which costs more than drawing the interface. With a heap for each thread, though, every one that
/// ever loaded something would keep many megabytes to itself.
void KeepFreedMemory()
{
    mallopt(M_ARENA_MAX, 1);
    constexpr int mostKept = 256 << 20;
    mallopt(M_TRIM_THRESHOLD, mostKept);
    mallopt(M_MMAP_THRESHOLD, mostKept);
    mallopt(M_TOP_PAD, 16 << 20);
}

} // namespace

GraphicsContext::GraphicsContext()
{
    KeepFreedMemory();
    static uint32_t s_made = 0;
    s_current = ++s_made;
}

GraphicsContext::~GraphicsContext()
{
    s_current = 0;
}

bool GraphicsContext::HasDisplay()
{
    if (!SDL_getenv("XDG_RUNTIME_DIR") && !SDL_getenv("WAYLAND_DISPLAY"))
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,kmsdrm"); // Wayland cannot be there, and would complain of being asked
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return false;
    // Where it finds no display SDL makes one up; that is fine only for who asked for it.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    const bool isMadeUp = driver == "offscreen" || driver == "dummy" || driver == "evdev";
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return !isMadeUp || SDL_getenv("SDL_VIDEODRIVER");
}

std::unique_ptr<GraphicsContext> GraphicsContext::OffScreen()
{
    return std::make_unique<OffScreenContext>();
}

std::unique_ptr<GraphicsContext> GraphicsContext::InWindow(const WindowSettings& settings)
{
    return std::make_unique<WindowContext>(settings);
}

std::string GraphicsContext::DeviceName() const
{
    return reinterpret_cast<const char*>(glGetString(GL_RENDERER));
}

} // namespace engine
