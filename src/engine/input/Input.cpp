/*
 * Turns a queue of device events into the state that the game reads during a frame.
 * InputQueue::BeginFrame first clears what lasts for one frame, then applies waiting events in
 * order until one would hide an earlier change; that one and those behind it wait for the next
 * frame. The state lives in a single Frame, read by the getters of Input and given its named
 * inputs by InputNames::Use. Nothing here locks, so all calls belong on one thread.
 */
#include "engine/input/Input.h"

#include "engine/input/InputEvents.h"
#include "engine/input/InputNames.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <cmath>
#include <deque>
#include <map>
#include <optional>
#include <set>

namespace engine
{

namespace
{

/// Pressed keys and the changes of this frame.
struct Keys
{
    std::bitset<KeyCount> held, down, up;

    void BeginFrame()
    {
        down.reset();
        up.reset();
    }
    bool ChangedThisFrame(size_t key) const { return down[key] || up[key]; }
    void Set(size_t key, bool pressed)
    {
        // A repeated press of a held key changes nothing, so down is set only in the frame in
        // which the key really goes down.
        if (held[key] == pressed)
            return;
        held[key] = pressed;
        (pressed ? down : up)[key] = true;
    }
};

// A named input with its key names already looked up, so reading it needs no further search for
// keys. Smooth moves `smoothed` once a frame; gamepad values are never smoothed.
struct NamedInput
{
    InputName settings;
    std::vector<Key> positive, negative;
    float smoothed = 0.0f;
};

struct Gamepads
{
    std::vector<std::string> names;
    // Slots count from 0, while joystick numbers in keys and settings count from 1 and use 0 for
    // any of them.
    std::array<std::array<float, 8>, JoystickCount> axes{};
};

constexpr int MouseFinger = -2; // stands for the mouse while its button is held; no device has it

struct Frame
{
    std::deque<InputEvent> waiting;
    Keys keys;
    std::vector<Touch> touches;
    int pointingFinger = -1; // the finger that moves and presses the mouse
    Vector2 mouse;
    float scroll = 0.0f;
    std::string text;
    std::optional<Vector3> acceleration; // none until a sensor tells
    Gamepads gamepads;
    InputDevice lastDevice = InputDevice::Keyboard;
    // Several inputs may share a name, for example one for keys and one for a gamepad; ForName
    // visits them all.
    std::multimap<std::string, NamedInput, std::less<>> named;
    std::set<std::string, std::less<>> unknownNames;
};

Frame& State()
{
    static Frame frame;
    return frame;
}

size_t Number(Key key)
{
    const auto number = static_cast<size_t>(key);
    // Numbers beyond the table fall back to entry 0, so the bitsets are never indexed out of
    // range.
    return number < KeyCount ? number : 0;
}

InputDevice DeviceWith(Key key)
{
    // Relies on the order of Key: keyboard first, then mouse, then joysticks.
    if (key >= JoystickButton(0, 0))
        return InputDevice::Gamepad;
    return key >= Key::Mouse0 ? InputDevice::Mouse : InputDevice::Keyboard;
}

// Finds only touches still going on; one that ended in this frame stays in the list but is passed
// over. The pointer leads into the vector, so it must not be used after a push_back.
Touch* FindTouch(int finger)
{
    for (Touch& touch : State().touches)
        if (touch.finger == finger && touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled)
            return &touch;
    return nullptr;
}

/// Applies events to the frame. Each answers false when it must wait for the next one.
struct Apply
{
    Frame& frame = State();

    bool operator()(const KeyEvent& event) const
    {
        const size_t key = Number(event.key);
        // One key changes at most once a frame here, or the game would miss a quick tap. When
        // press and release arrive together, the press sets down now, the release answers false,
        // and up is set in the next frame.
        if (frame.keys.ChangedThisFrame(key) && frame.keys.held[key] != event.down)
            return false;
        // The mouse's touch needs a frame for each change as well. The check above misses this
        // when a finger keeps Mouse0 held, as the key itself then doesn't change.
        if (event.key == Key::Mouse0 && HasMouseJust(event.down ? TouchPhase::Ended : TouchPhase::Began))
            return false; // a finger had its key all the time
        frame.keys.Set(key, event.down);
        if (event.down)
            frame.lastDevice = DeviceWith(event.key);
        // The remainder gives the button's number whichever joystick it is on: with 20 buttons
        // each, an offset of 43 would be button 3.
        if (key >= Number(JoystickButton(1, 0)))
            UpdateAnyJoystick((key - Number(JoystickButton(0, 0))) % ButtonsPerJoystick);
        if (event.key == Key::Mouse0)
            TouchWithMouse(event.down);
        return true;
    }
    // Joystick 0 stands for all of them together: its button is held while at least one joystick
    // holds it, and goes up only when the last lets go.
    void UpdateAnyJoystick(size_t button) const
    {
        bool pressed = false;
        for (int joystick = 1; joystick <= JoystickCount; ++joystick)
            pressed |= frame.keys.held[Number(JoystickButton(joystick, static_cast<int>(button)))];
        frame.keys.Set(Number(JoystickButton(0, static_cast<int>(button))), pressed);
    }
    bool HasMouseJust(TouchPhase phase) const
    {
        return std::any_of(frame.touches.begin(), frame.touches.end(),
                           [phase](const Touch& touch) { return touch.isMouse && touch.phase == phase; });
    }
    // The touch begins where the mouse was last reported, so a move has to be queued ahead of the
    // press that belongs to it.
    void TouchWithMouse(bool down) const
    {
        Touch* touch = FindTouch(MouseFinger);
        if (down && !touch)
            frame.touches.push_back({MouseFinger, frame.mouse, {}, TouchPhase::Began, true});
        else if (!down && touch)
            touch->phase = TouchPhase::Ended;
    }

    bool operator()(const MouseMoveEvent& event) const
    {
        frame.mouse = event.position;
        if (Touch* touch = FindTouch(MouseFinger))
            Move(*touch, event.position);
        return true;
    }
    static void Move(Touch& touch, Vector2 position)
    {
        // Adds up, so several moves in one frame give the whole way: from 10 over 14 to 20 makes
        // 10.
        touch.delta += position - touch.position;
        touch.position = position;
        // A touch that began in this frame stays Began even when it moves, so the game can't miss
        // its start.
        if (touch.phase == TouchPhase::Stationary)
            touch.phase = TouchPhase::Moved;
    }

    bool operator()(const TouchEvent& event) const
    {
        Touch* touch = FindTouch(event.finger);
        const bool ends = event.phase == TouchPhase::Ended || event.phase == TouchPhase::Cancelled;
        if (event.phase == TouchPhase::Began)
        {
            if (touch)
                return true; // the device forgot an end: it is the same finger
            // FindTouch passes over ended touches, so the list itself is searched. The new touch
            // waits until BeginFrame has removed the old one, and no finger is in the list twice.
            if (std::any_of(frame.touches.begin(), frame.touches.end(),
                            [&](const Touch& ended) { return ended.finger == event.finger; }))
                return false; // it ended in this very frame
            frame.touches.push_back({event.finger, event.position, {}, TouchPhase::Began});
            frame.lastDevice = InputDevice::Touch;
        }
        else if (!touch)
            return true;
        else if (ends && touch->phase == TouchPhase::Began)
            return false;
        else
        {
            // The move comes before the final phase, so an ending touch still gets its last
            // position and delta, and Moved can't overwrite the end.
            Move(*touch, event.position);
            if (ends)
                touch->phase = event.phase;
        }
        // Events that have to wait have returned by now, so the mouse never runs ahead of the
        // touch.
        ActAsMouse(event, ends);
        return true;
    }
    /// The first finger on the screen is the left mouse button, unless the mouse itself is pressed. When it goes, no
    /// other one takes over.
    void ActAsMouse(const TouchEvent& event, bool ends) const
    {
        // FindTouch gives back the same entry only for a touch still going on, so a finger that
        // ended in this frame doesn't stand in the way. The mouse's own touch is in the list too
        // and does.
        if (event.phase == TouchPhase::Began &&
            std::none_of(frame.touches.begin(), frame.touches.end(), [&](const Touch& other) {
                return other.finger != event.finger && FindTouch(other.finger) == &other;
            }))
            frame.pointingFinger = event.finger;
        if (event.finger != frame.pointingFinger)
            return;
        frame.mouse = event.position;
        // A cancelled touch lets go of the button like an ended one.
        frame.keys.Set(Number(Key::Mouse0), !ends);
        if (ends)
            frame.pointingFinger = -1;
    }

    bool operator()(const MouseScrollEvent& event) const
    {
        frame.scroll += event.lines;
        return true;
    }
    bool operator()(const TextEvent& event) const
    {
        frame.text += event.text;
        return true;
    }
    bool operator()(const TiltEvent& event) const
    {
        frame.acceleration = event.acceleration;
        return true;
    }
    bool operator()(const GamepadEvent& event) const
    {
        // Passed over, but answered with true: false would leave the event at the front and block
        // the queue for good.
        if (event.slot < 0 || event.slot >= JoystickCount)
            return true;
        const auto slot = static_cast<size_t>(event.slot);
        std::vector<std::string>& names = frame.gamepads.names;
        // Slots skipped on the way get empty names, the same as a gamepad that has gone.
        if (names.size() <= slot)
            names.resize(slot + 1);
        names[slot] = event.name;
        if (!event.name.empty())
        {
            frame.lastDevice = InputDevice::Gamepad;
            return true;
        }
        // Whatever was held on it is let go.
        frame.gamepads.axes[slot] = {};
        // Slot 0 is joystick 1, hence the 1 added. The joined button is worked out again each
        // time, so it stays held if another gamepad still presses it.
        for (int button = 0; button < ButtonsPerJoystick; ++button)
        {
            frame.keys.Set(Number(JoystickButton(event.slot + 1, button)), false);
            UpdateAnyJoystick(static_cast<size_t>(button));
        }
        return true;
    }
    bool operator()(const GamepadAxisEvent& event) const
    {
        if (event.slot >= 0 && event.slot < JoystickCount && event.axis >= 0 && event.axis < 8)
            frame.gamepads.axes[static_cast<size_t>(event.slot)][static_cast<size_t>(event.axis)] =
                std::clamp(event.value, -1.0f, 1.0f);
        if (std::fabs(event.value) > 0.5f) // a stick that drifts is in nobody's hand
            frame.lastDevice = InputDevice::Gamepad;
        return true;
    }
};

bool AnyOf(const std::vector<Key>& keys, const std::bitset<KeyCount>& set)
{
    return std::any_of(keys.begin(), keys.end(), [&](Key key) { return set[Number(key)]; });
}

float GamepadValue(const InputName& settings)
{
    if (settings.gamepadAxis < 0 || settings.gamepadAxis >= 8)
        return 0.0f;
    // The size decides, not the sign: -0.8 on one gamepad beats 0.5 on another, and on a tie the
    // lower slot stays.
    float strongest = 0.0f;
    for (int slot = 0; slot < JoystickCount; ++slot)
    {
        const float value = State().gamepads.axes[static_cast<size_t>(slot)][static_cast<size_t>(settings.gamepadAxis)];
        if ((settings.gamepad == 0 || settings.gamepad == slot + 1) && std::fabs(value) > std::fabs(strongest))
            strongest = value;
    }
    // Beyond the dead zone the value is passed on unscaled: with dead at 0.2, the result jumps
    // from 0 to 0.2.
    if (std::fabs(strongest) < settings.dead)
        return 0.0f;
    return settings.invert ? -strongest : strongest;
}

float KeyValue(const NamedInput& input)
{
    const auto& held = State().keys.held;
    // Both directions held together cancel out to 0.
    const float value = (AnyOf(input.positive, held) ? 1.0f : 0.0f) - (AnyOf(input.negative, held) ? 1.0f : 0.0f);
    return input.settings.invert ? -value : value;
}

// Moves the value towards the keys' by at most speed times seconds, without overshooting. With a
// sensitivity of 3 and frames of 0.1 seconds, a held key gives 0.3, 0.6, 0.9 and then 1. Once the
// keys give 0, gravity sets the pace back.
void Smooth(NamedInput& input, float seconds)
{
    const float target = KeyValue(input);
    // The product is negative only when the keys point the other way. The value then starts from 0
    // instead of first running back; letting go makes the product 0 and doesn't snap.
    if (input.settings.snap && target * input.smoothed < 0.0f)
        input.smoothed = 0.0f;
    const float speed = target == 0.0f ? input.settings.gravity : input.settings.sensitivity;
    const float step = speed * seconds;
    input.smoothed += std::clamp(target - input.smoothed, -step, step);
}

template <typename Visitor>
void ForName(std::string_view name, Visitor&& visitor)
{
    Frame& frame = State();
    const auto [first, last] = frame.named.equal_range(name);
    // The set takes a name only once, so a wrong one asked for in each frame is logged a single
    // time. Nothing is visited then, and callers keep their 0 or false.
    if (first == last && frame.unknownNames.emplace(name).second)
        Log::Warning("No input is named \"" + std::string(name) + "\".");
    for (auto input = first; input != last; ++input)
        visitor(input->second);
}

float Stronger(float a, float b)
{
    return std::fabs(b) > std::fabs(a) ? b : a;
}

bool ButtonIn(std::string_view name, const std::bitset<KeyCount>& set)
{
    bool found = false;
    // Only positive keys make a button; negative keys and gamepad axes don't count.
    ForName(name, [&](const NamedInput& input) { found |= AnyOf(input.positive, set); });
    return found;
}

} // namespace

void InputQueue::Add(InputEvent event)
{
    State().waiting.push_back(std::move(event));
}

void InputQueue::BeginFrame()
{
    Frame& frame = State();
    frame.keys.BeginFrame();
    frame.scroll = 0.0f;
    frame.text.clear();
    // Ended touches are removed only now, so the game could see them for the whole frame in which
    // they ended.
    std::erase_if(frame.touches, [](const Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    });
    // Has to come before the new events, as Move turns only Stationary into Moved.
    for (Touch& touch : frame.touches)
    {
        touch.phase = TouchPhase::Stationary;
        touch.delta = {};
    }
    // The event that can't be applied stays at the front, so the order holds across all devices.
    // It gets through in the next frame, because the changes that held it up have been cleared by
    // then.
    while (!frame.waiting.empty() && std::visit(Apply(), frame.waiting.front()))
        frame.waiting.pop_front();
    // Comes after the events, so keys pressed in this frame already count.
    for (auto& [name, input] : frame.named)
        Smooth(input, Time::UnscaledDelta());
}

// Queues releases instead of clearing the state, so the game sees keys go up and touches end at
// the next BeginFrame as if the devices had told so. Events already waiting are applied first.
void InputQueue::Release()
{
    Frame& frame = State();
    for (size_t key = 0; key < KeyCount; ++key)
        if (frame.keys.held[key])
            frame.waiting.push_back(KeyEvent{static_cast<Key>(key), false});
    for (const Touch& touch : frame.touches)
        if (touch.isMouse) // a finger may have let go of its key
            frame.waiting.push_back(KeyEvent{Key::Mouse0, false});
        else
            frame.waiting.push_back(TouchEvent{touch.finger, TouchPhase::Cancelled, touch.position});
}

void InputQueue::Clear()
{
    // This drops the named inputs and the gamepads' names too, so InputNames::Use has to run again
    // before a name is found.
    State() = Frame();
}

std::span<const Touch> Input::Touches()
{
    // A view of the frame's own list, which BeginFrame changes; copy what has to last longer.
    return State().touches;
}

Vector2 Input::MousePosition()
{
    return State().mouse;
}

float Input::MouseScroll()
{
    return State().scroll;
}

bool Input::MouseButton(int button)
{
    // Relies on the mouse keys following Mouse0 in order: button 1 is the key right after it.
    return Held(static_cast<Key>(static_cast<int>(Key::Mouse0) + button));
}

bool Input::MouseButtonDown(int button)
{
    return Down(static_cast<Key>(static_cast<int>(Key::Mouse0) + button));
}

bool Input::MouseButtonUp(int button)
{
    return Up(static_cast<Key>(static_cast<int>(Key::Mouse0) + button));
}

bool Input::Held(Key key)
{
    return State().keys.held[Number(key)];
}

bool Input::Down(Key key)
{
    return State().keys.down[Number(key)];
}

bool Input::Up(Key key)
{
    return State().keys.up[Number(key)];
}

bool Input::AnyDown()
{
    // Counts fingers as well, when they press Mouse0.
    return State().keys.down.any();
}

const std::string& Input::TypedText()
{
    return State().text;
}

Vector3 Input::Acceleration()
{
    // Zero also stands for no sensor; HasTilt tells the two apart.
    return State().acceleration.value_or(Vector3());
}

bool Input::HasTilt()
{
    return State().acceleration.has_value();
}

const std::vector<std::string>& Input::GamepadNames()
{
    return State().gamepads.names;
}

Vector2 Input::LeftStick()
{
    // Squared lengths are enough to compare: (0.3, 0.6) with 0.45 beats (0.5, 0) with 0.25. No
    // dead zone is applied, so a drifting stick shows.
    Vector2 furthest;
    for (const auto& axes : State().gamepads.axes)
        if (const Vector2 stick(axes[0], axes[1]); stick.LengthSquared() > furthest.LengthSquared())
            furthest = stick;
    return furthest;
}

InputDevice Input::LastDevice()
{
    return State().lastDevice;
}

float Input::Axis(std::string_view name)
{
    // Keys and gamepads don't add up; the stronger wins with its sign. A key smoothed to 0.4 and a
    // stick at -0.7 give -0.7.
    float value = 0.0f;
    ForName(name, [&](const NamedInput& input) {
        value = Stronger(value, Stronger(input.smoothed, GamepadValue(input.settings)));
    });
    return value;
}

float Input::AxisRaw(std::string_view name)
{
    // Keys count at once as -1, 0 or 1, without smoothing; the dead zone still applies to
    // gamepads.
    float value = 0.0f;
    ForName(name, [&](const NamedInput& input) {
        value = Stronger(value, Stronger(KeyValue(input), GamepadValue(input.settings)));
    });
    return value;
}

bool Input::Button(std::string_view name)
{
    return ButtonIn(name, State().keys.held);
}

bool Input::ButtonDown(std::string_view name)
{
    return ButtonIn(name, State().keys.down);
}

void InputName::Describe(TypeBuilder<InputName>& type)
{
    type.Field("name", &InputName::name)
        .Field("positive", &InputName::positive)
        .Field("negative", &InputName::negative)
        .Field("gamepadAxis", &InputName::gamepadAxis)
        .Field("gamepad", &InputName::gamepad)
        .Field("invert", &InputName::invert)
        .Field("dead", &InputName::dead)
        .Field("sensitivity", &InputName::sensitivity)
        .Field("gravity", &InputName::gravity)
        .Field("snap", &InputName::snap);
}

void InputNames::Describe(TypeBuilder<InputNames>& type)
{
    type.Field("m_names", &InputNames::m_names);
}

void InputNames::Use() const
{
    const auto keysOf = [this](const std::vector<std::string>& names) {
        std::vector<Key> keys;
        // A wrong key name is logged and left out, and the input keeps its other keys.
        for (const std::string& name : names)
            if (const auto key = KeyFromName(name))
                keys.push_back(*key);
            else
                Log::Error(Path() + ": there is no key \"" + name + "\".");
        return keys;
    };
    // Replaces all earlier names, and smoothed values start from 0 again. Names already reported
    // as unknown stay noted, so they are not warned about a second time.
    State().named.clear();
    for (const InputName& name : m_names)
        State().named.emplace(name.name, NamedInput{name, keysOf(name.positive), keysOf(name.negative)});
}

} // namespace engine
