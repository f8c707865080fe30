#pragma once

#include "engine/events/Event.h"
#include "engine/routines/Routine.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine
{

/// A part of the engine that works in fixed steps of each frame: physics, animation, sound, controls, picture. Each
/// registers one when the engine is made.
class EngineModule
{
public:
    virtual ~EngineModule() = default;

    virtual void ReadInput() {}                              // step 1
    virtual void FinishLoads() {}                            // step 2: loads and requests that ended
    virtual void PrepareStep() {}                            // step 3: before the components' OnPhysicsStep
    virtual void Simulate([[maybe_unused]] float seconds) {} // step 3: one physics step, its callbacks included
    virtual void SendInput() {}                              // step 4: pointer, key and submit events of controls
    virtual void Animate() {}                                // step 6
    virtual void Layout() {}                                 // step 8
    virtual void Render() {}                                 // step 8
    virtual void EndFrame() {}                               // after the waits for the end of the frame
    virtual void ScenesReplaced() {}                         // all scenes but the surviving one are gone
};

struct EngineSettings
{
    enum class Display
    {
        None,      // nothing is drawn
        OffScreen, // drawn without a window; works without a display
        Window,
    };
    Display display = Display::None;
    int width = 1280;
    int height = 720;
    std::string title;
    bool sound = false;        // false: the silent device
    bool realClock = false;    // false: time moves by what Step is told, so runs repeat exactly
    std::string contentFolder; // packed bundles; empty: beside the program
    std::string dataFolder;    // what the game stores; empty: the user's data folder
};

/// The frame loop and everything that lives in it. One at a time.
class Engine
{
public:
    explicit Engine(EngineSettings settings);
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
    ~Engine();

    static Engine& Instance();
    static bool Exists();
    const EngineSettings& Settings() const { return m_settings; }

    /// One frame of this length.
    void Step(float seconds);
    /// Frames by the real clock until somebody quits; none while the game is paused.
    void Run();

    /// The pause sequence runs first, in the next frame, so nothing unsaved is lost.
    void Quit();
    bool QuitRequested() const { return m_quit; }
    bool HasEnded() const { return m_quitSent; }
    /// What the window system reports; tests call them too.
    void SetPaused(bool paused);
    void SetFocus(bool focused);

    /// Raised before the components' callbacks of the same meaning.
    Event<bool> OnPause;
    Event<bool> OnFocus;
    Event<> OnQuit;

    /// From any thread: runs on the main thread in the next frame's first step.
    static void Post(std::function<void()> function);
    /// Runs the work on another thread; routines await its end. An error in it goes to the log.
    static std::shared_ptr<Operation> InBackground(std::function<void()> work);

    template <typename T>
    T& AddModule(std::unique_ptr<T> module)
    {
        T& added = *module;
        m_modules.push_back(std::move(module));
        return added;
    }

private:
    void RunPosted();
    void AddStandardModules();
    void RunPhysics();
    void SendQuit();

    EngineSettings m_settings;
    std::vector<std::unique_ptr<EngineModule>> m_modules;
    bool m_quit = false;
    bool m_quitSent = false;
    bool m_paused = false;
    bool m_focused = true;
};

} // namespace engine
