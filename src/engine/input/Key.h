#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

/// Everything that can be pressed. Printable keys bear the number of their character. Buttons of gamepads follow from
/// 330: 20 for "any gamepad", then 20 for each of eight (see JoystickButton).
enum class Key : uint16_t
{
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Pause = 19,
    Escape = 27,
    Space = 32,
    Quote = 39,
    Comma = 44,
    Minus = 45,
    Period = 46,
    Slash = 47,
    Alpha0 = 48,
    Alpha1 = 49,
    Alpha2 = 50,
    Alpha3 = 51,
    Alpha4 = 52,
    Alpha5 = 53,
    Alpha6 = 54,
    Alpha7 = 55,
    Alpha8 = 56,
    Alpha9 = 57,
    Semicolon = 59,
    Equals = 61,
    LeftBracket = 91,
    Backslash = 92,
    RightBracket = 93,
    BackQuote = 96,
    A = 97,
    B = 98,
    C = 99,
    D = 100,
    E = 101,
    F = 102,
    G = 103,
    H = 104,
    I = 105,
    J = 106,
    K = 107,
    L = 108,
    M = 109,
    N = 110,
    O = 111,
    P = 112,
    Q = 113,
    R = 114,
    S = 115,
    T = 116,
    U = 117,
    V = 118,
    W = 119,
    X = 120,
    Y = 121,
    Z = 122,
    Delete = 127,
    Keypad0 = 256,
    Keypad1 = 257,
    Keypad2 = 258,
    Keypad3 = 259,
    Keypad4 = 260,
    Keypad5 = 261,
    Keypad6 = 262,
    Keypad7 = 263,
    Keypad8 = 264,
    Keypad9 = 265,
    KeypadPeriod = 266,
    KeypadDivide = 267,
    KeypadMultiply = 268,
    KeypadMinus = 269,
    KeypadPlus = 270,
    KeypadEnter = 271,
    KeypadEquals = 272,
    UpArrow = 273,
    DownArrow = 274,
    RightArrow = 275,
    LeftArrow = 276,
    Insert = 277,
    Home = 278,
    End = 279,
    PageUp = 280,
    PageDown = 281,
    F1 = 282,
    F2 = 283,
    F3 = 284,
    F4 = 285,
    F5 = 286,
    F6 = 287,
    F7 = 288,
    F8 = 289,
    F9 = 290,
    F10 = 291,
    F11 = 292,
    F12 = 293,
    CapsLock = 301,
    RightShift = 302,
    LeftShift = 303,
    RightControl = 304,
    LeftControl = 305,
    RightAlt = 306,
    LeftAlt = 307,
    Menu = 319,
    Mouse0 = 323,
    Mouse1 = 324,
    Mouse2 = 325,
    FirstJoystickButton = 330,
    LastJoystickButton = 509,
};

inline constexpr int KeyCount = 510;
inline constexpr int JoystickCount = 8;
inline constexpr int ButtonsPerJoystick = 20;

/// `joystick` 0 means any of them, 1 to 8 a certain one.
constexpr Key JoystickButton(int joystick, int button)
{
    return static_cast<Key>(330 + joystick * ButtonsPerJoystick + button);
}

/// "Space", "Joystick1Button3"; empty for a number without a key.
std::string KeyName(Key key);
std::optional<Key> KeyFromName(std::string_view name);

} // namespace engine
