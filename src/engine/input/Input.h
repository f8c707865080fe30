#pragma once

#include "engine/input/Key.h"
#include "engine/maths/Vector.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

enum class TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Cancelled,
};

struct Touch
{
    int finger = 0;
    Vector2 position; // pixels from the bottom left
    Vector2 delta;    // since the last frame
    TouchPhase phase = TouchPhase::Began;
    bool isMouse = false; // which acts as a finger
};

enum class InputDevice
{
    Keyboard,
    Mouse,
    Touch,
    Gamepad,
};

/// What fingers, mouse, keys, gamepads and tilt did in this frame. The first touch also acts as the left mouse button,
/// and the mouse as a touch, so a game control reads whichever it likes.
class Input
{
public:
    /// In the order in which the fingers came down.
    static std::span<const Touch> Touches();

    static Vector2 MousePosition();
    static float MouseScroll(); // lines, up positive
    static bool MouseButton(int button);
    static bool MouseButtonDown(int button);
    static bool MouseButtonUp(int button);

    static bool Held(Key key);
    static bool Down(Key key); // went down in this frame
    static bool Up(Key key);
    /// Any key or mouse button went down in this frame.
    static bool AnyDown();
    /// What was typed in this frame, as text.
    static const std::string& TypedText();

    /// In units of gravity; x is positive when the right side goes down.
    static Vector3 Acceleration();
    /// Whether the device tells how it is held. Most desktops do not.
    static bool HasTilt();

    /// By slot: empty where a gamepad was unplugged.
    static const std::vector<std::string>& GamepadNames();
    /// Of the gamepad where it is pushed furthest; −1 to 1, right and up positive.
    static Vector2 LeftStick();

    /// What was last pressed, pushed, touched or plugged in.
    static InputDevice LastDevice();

    // Axes and buttons that content names (see InputNames). An unknown name reads 0 and false, and is logged once.
    static float Axis(std::string_view name);    // smoothed
    static float AxisRaw(std::string_view name); // as it is
    static bool Button(std::string_view name);
    static bool ButtonDown(std::string_view name);
};

} // namespace engine
