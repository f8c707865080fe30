#pragma once

#include "engine/input/Input.h"

#include <string>
#include <variant>

namespace engine
{

// What devices, scripts and tests report. Positions are pixels from the bottom left.

struct KeyEvent
{
    Key key;
    bool down;
};
struct MouseMoveEvent
{
    Vector2 position;
};
struct MouseScrollEvent
{
    float lines;
};
struct TouchEvent
{
    int finger;
    TouchPhase phase;
    Vector2 position;
};
struct TextEvent
{
    std::string text;
};
struct TiltEvent
{
    Vector3 acceleration;
};
struct GamepadEvent
{
    int slot;         // 0 to 7
    std::string name; // empty: unplugged
};
struct GamepadAxisEvent
{
    int slot;
    int axis;    // 0 and 1 left stick, 2 and 3 right stick, 4 and 5 triggers, 6 and 7 directional pad
    float value; // −1 to 1
};

using InputEvent = std::variant<KeyEvent, MouseMoveEvent, MouseScrollEvent, TouchEvent, TextEvent, TiltEvent,
                                GamepadEvent, GamepadAxisEvent>;

/// Collects events and makes of them what Input tells about each frame. What goes down and up between two frames is
/// seen down in one and up in the next, so no tap is lost.
class InputQueue
{
public:
    static void Add(InputEvent event);
    static void BeginFrame();
    /// Lets go of everything that is held: the game lost the focus, or ends.
    static void Release();
    static void Clear();
};

} // namespace engine
