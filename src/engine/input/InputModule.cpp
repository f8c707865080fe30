/*
 * Turns SDL's events into the events that InputQueue collects, and tells the engine what happens
 * to the window: pausing, focus and quitting. ReadInput empties SDL's queue, hands the events it
 * knows to the reader of their device and then begins the input frame. On the way key codes become
 * Key numbers, positions become picture pixels from the bottom left, and gamepads become slots.
 * The open gamepads and the tilt sensor are globals that the readers share, and the module closes
 * them before it quits their SDL subsystems.
 */
#include "engine/input/InputModule.h"

#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/input/InputEvents.h"
#include "engine/log/Log.h"

#include <SDL.h>

#include <array>
#include <map>

namespace engine
{

namespace
{

// A code without a counterpart becomes Key::None, which ReadKey drops.
Key FromSdl(SDL_Keycode code)
{
    // Key numbers these as SDL does, by character: SDLK_a is 97, and so is Key::A.
    if (code > 0 && code < 128)
        return static_cast<Key>(code);
    // Both sides number F1 to F12 without gaps, so the distance carries over: F5 is 4 past F1,
    // which gives 282 + 4 = 286.
    if (code >= SDLK_F1 && code <= SDLK_F12)
        return static_cast<Key>(static_cast<int>(Key::F1) + (code - SDLK_F1));
    // Keypad 0 is not in this range: SDL puts it after 9 and Key puts it before 1, so the table
    // has it.
    if (code >= SDLK_KP_1 && code <= SDLK_KP_9)
        return static_cast<Key>(static_cast<int>(Key::Keypad1) + (code - SDLK_KP_1));
    // Built once, by the first key that gets this far. Android's back button arrives as
    // SDLK_AC_BACK and acts as Escape.
    static const std::map<SDL_Keycode, Key> others{
        {SDLK_UP, Key::UpArrow},
        {SDLK_DOWN, Key::DownArrow},
        {SDLK_LEFT, Key::LeftArrow},
        {SDLK_RIGHT, Key::RightArrow},
        {SDLK_AC_BACK, Key::Escape},
        {SDLK_LSHIFT, Key::LeftShift},
        {SDLK_RSHIFT, Key::RightShift},
        {SDLK_LCTRL, Key::LeftControl},
        {SDLK_RCTRL, Key::RightControl},
        {SDLK_LALT, Key::LeftAlt},
        {SDLK_RALT, Key::RightAlt},
        {SDLK_CAPSLOCK, Key::CapsLock},
        {SDLK_INSERT, Key::Insert},
        {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End},
        {SDLK_PAGEUP, Key::PageUp},
        {SDLK_PAGEDOWN, Key::PageDown},
        {SDLK_PAUSE, Key::Pause},
        {SDLK_KP_0, Key::Keypad0},
        {SDLK_KP_PERIOD, Key::KeypadPeriod},
        {SDLK_KP_DIVIDE, Key::KeypadDivide},
        {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
        {SDLK_KP_MINUS, Key::KeypadMinus},
        {SDLK_KP_PLUS, Key::KeypadPlus},
        {SDLK_KP_ENTER, Key::KeypadEnter},
        {SDLK_KP_EQUALS, Key::KeypadEquals},
        {SDLK_APPLICATION, Key::Menu},
    };
    const auto found = others.find(code);
    return found == others.end() ? Key::None : found->second;
}

/// From fractions of the window, origin top left, to the picture's pixels.
Vector2 ToPicture(float x, float y)
{
    // In a picture of 1280 by 720, (0.5, 0.25) becomes (640, 540).
    return {x * static_cast<float>(Screen::Width()), (1.0f - y) * static_cast<float>(Screen::Height())};
}

/// The gamepads that are plugged in, each in the first slot that was free.
class Pads
{
public:
    void Add(int device)
    {
        SDL_GameController* pad = SDL_GameControllerOpen(device);
        if (!pad)
            return;
        // A gamepad keeps its slot while others come and go, since nothing moves up when a slot is
        // freed.
        for (size_t slot = 0; slot < m_pads.size(); ++slot)
            if (m_pads[slot] == pad)
                return;
            else if (!m_pads[slot])
            {
                m_pads[slot] = pad;
                const char* name = SDL_GameControllerName(pad);
                // An empty name would mean unplugged, so a gamepad without a name gets one.
                InputQueue::Add(GamepadEvent{static_cast<int>(slot), name && *name ? name : "Gamepad"});
                return;
            }
        // All eight slots are taken, so this gamepad is neither used nor reported.
        SDL_GameControllerClose(pad);
    }
    void Remove(SDL_JoystickID id)
    {
        // A gamepad that got no slot has nothing to close or report.
        const int slot = SlotOf(id);
        if (slot < 0)
            return;
        SDL_GameControllerClose(m_pads[static_cast<size_t>(slot)]);
        m_pads[static_cast<size_t>(slot)] = nullptr;
        InputQueue::Add(GamepadEvent{slot, ""});
    }
    int SlotOf(SDL_JoystickID id) const
    {
        for (size_t slot = 0; slot < m_pads.size(); ++slot)
            if (m_pads[slot] && SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(m_pads[slot])) == id)
                return static_cast<int>(slot);
        return -1;
    }
    // Reports nothing to the queue, which the module's destructor clears afterwards anyway.
    void Close()
    {
        for (SDL_GameController*& pad : m_pads)
            if (pad)
                SDL_GameControllerClose(std::exchange(pad, nullptr));
    }

private:
    // Null where a slot is free. The index is the slot in GamepadEvent, while Key counts the same
    // gamepads from 1.
    std::array<SDL_GameController*, JoystickCount> m_pads{};
};

Pads g_pads;

/// What tells how the device is held, if anything does.
class TiltSensor
{
public:
    void Open()
    {
        if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0)
            return; // not every system has them
        // Takes the first accelerometer that opens. With none, m_sensor stays null and no tilt is
        // reported.
        for (int device = 0; device < SDL_NumSensors() && !m_sensor; ++device)
            if (SDL_SensorGetDeviceType(device) == SDL_SENSOR_ACCEL)
                m_sensor = SDL_SensorOpen(device);
    }
    void Close()
    {
        if (m_sensor)
            SDL_SensorClose(std::exchange(m_sensor, nullptr));
        SDL_QuitSubSystem(SDL_INIT_SENSOR);
    }

private:
    SDL_Sensor* m_sensor = nullptr;
};

TiltSensor g_tilt;

/// The sensor feels the push that holds the device up, in m/s², and knows nothing of how the picture lies on it.
void ReadTilt(const SDL_SensorEvent& event)
{
    // Upright and at rest the sensor reads about (0, 9.81, 0). Scaled and turned round this is (0,
    // −1, 0), the way gravity pulls.
    const Vector3 felt = Vector3(event.data[0], event.data[1], event.data[2]) * (-1.0f / SDL_STANDARD_GRAVITY);
    // Turns the device's axes into the picture's. With the right side up the sensor reads (9.81,
    // 0, 0), felt is (−1, 0, 0), and the first case makes it (0, −1, 0): down in the picture
    // again.
    switch (SDL_GetDisplayOrientation(0))
    {
    case SDL_ORIENTATION_LANDSCAPE: // the device's right side is up
        InputQueue::Add(TiltEvent{{-felt.y, felt.x, felt.z}});
        break;
    case SDL_ORIENTATION_LANDSCAPE_FLIPPED:
        InputQueue::Add(TiltEvent{{felt.y, -felt.x, felt.z}});
        break;
    case SDL_ORIENTATION_PORTRAIT_FLIPPED:
        InputQueue::Add(TiltEvent{{-felt.x, -felt.y, felt.z}});
        break;
    default:
        InputQueue::Add(TiltEvent{felt});
    }
}

bool AsksForFullScreen(const SDL_Keysym& key)
{
    // KMOD_ALT holds the bits of both Alt keys, so either will do.
    return key.sym == SDLK_F11 || ((key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER) && (key.mod & KMOD_ALT));
}

void ReadKey(const SDL_Event& event)
{
    // The system repeats a key that is held, but only its first press is a change.
    if (event.key.repeat)
        return;
    if (event.type == SDL_KEYDOWN && AsksForFullScreen(event.key.keysym))
        Window::SetFullScreen(!Window::IsFullScreen()); // the game sees nothing of it: Return would press a button
    else if (const Key key = FromSdl(event.key.keysym.sym); key != Key::None)
        InputQueue::Add(KeyEvent{key, event.type == SDL_KEYDOWN});
}

void ReadMouse(const SDL_Event& event)
{
    // Sizes of 1 keep the divisions below defined when the id belongs to no window.
    int width = 1, height = 1;
    if (SDL_Window* window = SDL_GetWindowFromID(event.motion.windowID))
        SDL_GetWindowSize(window, &width, &height);
    const auto position = [&](int x, int y) {
        return ToPicture(static_cast<float>(x) / static_cast<float>(width),
                         static_cast<float>(y) / static_cast<float>(height));
    };
    if (event.type == SDL_MOUSEMOTION)
        InputQueue::Add(MouseMoveEvent{position(event.motion.x, event.motion.y)});
    else if (event.type == SDL_MOUSEWHEEL)
        InputQueue::Add(MouseScrollEvent{event.wheel.preciseY});
    else
    {
        // SDL counts left 1, middle 2, right 3, while Mouse1 is right and Mouse2 middle: a right
        // click, 3, gives Mouse0 + 1. The −1 only fills index 0, and buttons above 3 are dropped.
        constexpr std::array<int, 4> buttons{-1, 0, 2, 1}; // left, middle, right
        // The move goes first, so that the press or release happens at its own position even if no
        // motion was reported before it.
        InputQueue::Add(MouseMoveEvent{position(event.button.x, event.button.y)});
        if (event.button.button < buttons.size() && event.button.button > 0)
            InputQueue::Add(KeyEvent{static_cast<Key>(static_cast<int>(Key::Mouse0) + buttons[event.button.button]),
                                     event.type == SDL_MOUSEBUTTONDOWN});
    }
}

void ReadFinger(const SDL_Event& event)
{
    const TouchPhase phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began
                             : event.type == SDL_FINGERUP ? TouchPhase::Ended
                                                          : TouchPhase::Moved;
    // SDL gives a finger's position as fractions already, so the window's size is not needed.
    InputQueue::Add(
        TouchEvent{static_cast<int>(event.tfinger.fingerId), phase, ToPicture(event.tfinger.x, event.tfinger.y)});
}

// JoystickButton counts gamepads from 1, as 0 means any, hence slot + 1: button 3 in slot 0 is 330
// + 20 + 3 = 353. A button number of 20 or more would fall into the next gamepad's range, so it is
// dropped.
void ReadPad(const SDL_Event& event)
{
    if (event.type == SDL_CONTROLLERAXISMOTION)
    {
        const int slot = g_pads.SlotOf(event.caxis.which);
        const float value = static_cast<float>(event.caxis.value) / 32767.0f;
        // Sticks point down with positive values; the game's axes point up.
        const bool vertical =
            event.caxis.axis == SDL_CONTROLLER_AXIS_LEFTY || event.caxis.axis == SDL_CONTROLLER_AXIS_RIGHTY;
        // SDL numbers the sticks 0 to 3 and the triggers 4 and 5, just as GamepadAxisEvent does. A
        // stick half way down, 16384, arrives as about −0.5.
        InputQueue::Add(GamepadAxisEvent{slot, event.caxis.axis, vertical ? -value : value});
    }
    else if (const int slot = g_pads.SlotOf(event.cbutton.which);
             slot >= 0 && event.cbutton.button < ButtonsPerJoystick)
        InputQueue::Add(
            KeyEvent{JoystickButton(slot + 1, event.cbutton.button), event.type == SDL_CONTROLLERBUTTONDOWN});
}

void ReadWindowEvent(const SDL_WindowEvent& event)
{
    Engine& engine = Engine::Instance();
    switch (event.event)
    {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
        engine.SetPaused(true);
        break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
        engine.SetPaused(false);
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        // Keys let go while another window has the focus are not reported to this one, so without
        // this they would stay held.
        InputQueue::Release();
        engine.SetFocus(false);
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        engine.SetFocus(true);
        break;
    default:
        break;
    }
}

} // namespace

// Without a window no device is opened, but scripts and tests can still feed InputQueue.
InputModule::InputModule(bool window) : m_window(window)
{
    InputQueue::Clear();
    if (!m_window)
        return;
    // Input already lets a touch act as the mouse and the mouse as a touch. If SDL did so too,
    // each would be reported twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // A failure here costs only the gamepads; the rest of the input goes on.
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        Log::Warning(std::string("Gamepads can't be read: ") + SDL_GetError());
    g_tilt.Open();
}

InputModule::~InputModule()
{
    g_pads.Close();
    if (m_window)
    {
        g_tilt.Close();
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    }
    InputQueue::Clear();
}

void InputModule::ReadInput()
{
    if (m_window)
        ReadWindow();
    // Comes last, so that the events just read belong to this frame. It runs without a window too,
    // for events that scripts add.
    InputQueue::BeginFrame();
}

void InputModule::ReadWindow()
{
    SDL_Event event;
    while (SDL_PollEvent(&event))
        switch (event.type)
        {
        case SDL_QUIT:
            Engine::Instance().Quit();
            break;
        case SDL_APP_WILLENTERBACKGROUND:
            Engine::Instance().SetPaused(true);
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            Engine::Instance().SetPaused(false);
            break;
        case SDL_WINDOWEVENT:
            ReadWindowEvent(event.window);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            ReadKey(event);
            break;
        case SDL_TEXTINPUT:
            // The text is copied into a string, because the next poll overwrites the event.
            InputQueue::Add(TextEvent{event.text.text});
            break;
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
        case SDL_MOUSEWHEEL:
            ReadMouse(event);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERUP:
        case SDL_FINGERMOTION:
            ReadFinger(event);
            break;
        case SDL_CONTROLLERDEVICEADDED:
            // Here `which` is a device index, good only for opening; in a removal it is the
            // instance id that SlotOf looks for.
            g_pads.Add(event.cdevice.which);
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            g_pads.Remove(event.cdevice.which);
            break;
        case SDL_CONTROLLERAXISMOTION:
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            ReadPad(event);
            break;
        case SDL_SENSORUPDATE:
            ReadTilt(event.sensor);
            break;
        default:
            break;
        }
}

} // namespace engine
