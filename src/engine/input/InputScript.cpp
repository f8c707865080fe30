/*
 * Reads a script into a list of events sorted by time, then feeds them to InputQueue as their time
 * comes. The constructor reads the whole text, so a bad line throws before anything is played.
 * Play walks the list once, with m_next marking the first event still to come. Clicks and taps on
 * a named control stay unresolved until then, when Press asks Aim for the point.
 */
#include "engine/input/InputScript.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Sort.h"
#include "engine/controls/Aim.h"
#include "engine/log/Log.h"

#include <cctype>
#include <sstream>

namespace engine
{

namespace
{

constexpr float OneFrame = 0.0f; // a key that goes down and up at once is seen in one frame each

// The error gets its line number in the constructor, as do those of the other readers below.
Key ReadKey(std::istream& line)
{
    std::string name;
    line >> name;
    if (const auto key = KeyFromName(name))
        return *key;
    throw base::FormatError("there is no key \"" + name + "\"");
}

Vector2 ReadPosition(std::istream& line)
{
    Vector2 position;
    if (!(line >> position.x >> position.y))
        throw base::FormatError("two numbers are expected");
    return position;
}

// There is no word for Stationary, so a script cannot report it.
TouchPhase ReadPhase(std::istream& line)
{
    std::string phase;
    line >> phase;
    if (phase == "began")
        return TouchPhase::Began;
    if (phase == "moved")
        return TouchPhase::Moved;
    if (phase == "ended")
        return TouchPhase::Ended;
    if (phase == "cancelled")
        return TouchPhase::Cancelled;
    throw base::FormatError("there is no touch phase \"" + phase + "\"");
}

// Skips blanks in front and keeps those behind. A typed text therefore cannot hold a '#', where
// the constructor has already cut the line. Empty if nothing is left.
std::string ReadRest(std::istream& line)
{
    std::string rest;
    std::getline(line >> std::ws, rest);
    return rest;
}

std::string ReadPath(std::istream& line)
{
    std::string path = ReadRest(line);
    // A comment behind the path leaves blanks before it. If there is nothing but blanks, npos + 1
    // wraps to 0 and the whole string goes.
    path.erase(path.find_last_not_of(" \t\r") + 1);
    if (path.empty())
        throw base::FormatError("a control is expected");
    return path;
}

std::vector<InputEvent> ClickAt(Vector2 point)
{
    // The move goes first, so that the button goes down at the point.
    return {MouseMoveEvent{point}, KeyEvent{Key::Mouse0, true}, KeyEvent{Key::Mouse0, false}};
}

// Uses finger 0, the same one as a script's own "touch 0".
std::vector<InputEvent> TapAt(Vector2 point)
{
    return {TouchEvent{0, TouchPhase::Began, point}, TouchEvent{0, TouchPhase::Ended, point}};
}

} // namespace

InputScript::InputScript(std::string_view text)
{
    std::istringstream lines{std::string(text)};
    std::string line;
    // Blank lines and comments are counted too, so the number matches what an editor shows.
    for (int number = 1; std::getline(lines, line); ++number)
        try
        {
            AddLine(std::string_view(line).substr(0, line.find('#')));
        }
        catch (const base::FormatError& error)
        {
            throw base::FormatError(base::Format("Input script, line {0}: {1}.", number, error.what()));
        }
    // A release can be due after lines that follow it, hence the sort. It must be stable: the
    // move, press and release of a click bear the same time and have to keep their order.
    base::StableSort(m_events, [](const Timed& a, const Timed& b) { return a.seconds < b.seconds; });
}

void InputScript::AddLine(std::string_view text)
{
    std::istringstream line{std::string(text)};
    float seconds = 0.0f;
    std::string what;
    // Nothing but blanks, or a comment that was cut off.
    if (!(line >> std::ws) || line.eof())
        return;
    if (!(line >> seconds >> what))
        throw base::FormatError("a time and what happens are expected");
    const auto add = [&](InputEvent event, float later = 0.0f) {
        m_events.push_back({seconds + later, std::move(event)});
    };

    // After "click" a digit means a point and anything else a path, so a path that starts with a
    // digit is read as a point.
    if (what == "touch")
    {
        int finger = 0;
        line >> finger;
        const TouchPhase phase = ReadPhase(line);
        add(TouchEvent{finger, phase, ReadPosition(line)});
    }
    else if (what == "press")
    {
        const Key key = ReadKey(line);
        // Stays 0 if no number follows. "1 press Space 0.2" goes down at 1 and up at 1.2.
        float held = OneFrame;
        line >> held;
        add(KeyEvent{key, true});
        add(KeyEvent{key, false}, held);
    }
    else if (what == "hold" || what == "release")
        add(KeyEvent{ReadKey(line), what == "hold"});
    else if (what == "mouse")
        add(MouseMoveEvent{ReadPosition(line)});
    else if (what == "click" && std::isdigit((line >> std::ws).peek()))
        for (const InputEvent& event : ClickAt(ReadPosition(line)))
            add(event);
    else if (what == "click" || what == "tap")
        m_events.push_back({seconds, ControlPress{ReadPath(line), what == "tap"}});
    else if (what == "tilt")
    {
        Vector3 tilt;
        if (!(line >> tilt.x >> tilt.y >> tilt.z))
            throw base::FormatError("three numbers are expected");
        add(TiltEvent{tilt});
    }
    else if (what == "gamepad")
    {
        int slot = 0;
        line >> slot;
        add(GamepadEvent{slot, ReadRest(line)});
    }
    else if (what == "axis")
    {
        GamepadAxisEvent event{};
        if (!(line >> event.slot >> event.axis >> event.value))
            throw base::FormatError("a gamepad, an axis and a value are expected");
        add(event);
    }
    else if (what == "type")
        add(TextEvent{ReadRest(line)});
    else
        throw base::FormatError("nothing is called \"" + what + "\"");
}

void InputScript::Play(float seconds)
{
    // After a long frame everything that fell due in it is reported at once, in order. An earlier
    // time than before reports nothing again.
    while (m_next < m_events.size() && m_events[m_next].seconds <= seconds)
    {
        // Moves on before the event is handled, so none is played twice, even if handling it
        // throws.
        const auto& event = m_events[m_next++].event;
        if (const auto* press = std::get_if<ControlPress>(&event))
            Press(*press);
        else
            InputQueue::Add(std::get<InputEvent>(event));
    }
}

void InputScript::Press(const ControlPress& press)
{
    const Aim aim = Aim::At(press.path);
    // The script goes on after a control that can't be reached; only this press is left out.
    if (!aim.point)
        return Log::Error("Input script: " + aim.obstacle + '.');
    for (const InputEvent& event : press.byFinger ? TapAt(*aim.point) : ClickAt(*aim.point))
        InputQueue::Add(event);
}

} // namespace engine
