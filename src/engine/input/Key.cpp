/*
 * Translates keys to names and back. Keys below 330 take their names from a list, while those of
 * gamepad buttons are computed from the number, and KeyFromName finds them by trying KeyName on
 * each.
 */
#include "engine/input/Key.h"

#include "base/Enum.h"
#include "base/Format.h"

namespace engine
{

// Gamepad buttons are left out, because KeyName makes up their names. A new key below 330 needs an
// entry here to have a name.
ENUM_NAMES(Key, None, Backspace, Tab, Return, Pause, Escape, Space, Quote, Comma, Minus, Period, Slash, Alpha0, Alpha1,
           Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9, Semicolon, Equals, LeftBracket, Backslash,
           RightBracket, BackQuote, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
           Delete, Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
           KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals, UpArrow,
           DownArrow, RightArrow, LeftArrow, Insert, Home, End, PageUp, PageDown, F1, F2, F3, F4, F5, F6, F7, F8, F9,
           F10, F11, F12, CapsLock, RightShift, LeftShift, RightControl, LeftControl, RightAlt, LeftAlt, Menu, Mouse0,
           Mouse1, Mouse2);

std::string KeyName(Key key)
{
    // 353 − 330 is 23, which is gamepad 1, button 3: "Joystick1Button3". 335 gives
    // "JoystickButton5", of any gamepad.
    const int number = static_cast<int>(key) - static_cast<int>(Key::FirstJoystickButton);
    if (number < 0)
        return std::string(base::EnumNameOf(key).value_or(""));
    const int joystick = number / ButtonsPerJoystick;
    const int button = number % ButtonsPerJoystick;
    return joystick == 0 ? base::Format("JoystickButton{0}", button)
                         : base::Format("Joystick{0}Button{1}", joystick, button);
}

std::optional<Key> KeyFromName(std::string_view name)
{
    if (const auto key = base::EnumFromName<Key>(name))
        return key;
    // Builds up to 180 names for one search. In return KeyName alone decides the spelling, and
    // "Joystick9Button0" finds nothing.
    for (int number = static_cast<int>(Key::FirstJoystickButton); number < KeyCount; ++number)
        if (KeyName(static_cast<Key>(number)) == name)
            return static_cast<Key>(number);
    return std::nullopt;
}

} // namespace engine
