#pragma once

#include "engine/input/InputEvents.h"

#include <string_view>
#include <vector>

namespace engine
{

/// Input written down, for tests and pictures. One line is one thing that a hand does:
///
///     0.5  touch 0 began 640 360     # seconds since the start, finger, phase, pixels from the bottom left
///     0.6  touch 0 ended 640 360
///     1    press Space 0.2           # held for 0.2 seconds; without a number for one frame
///     2    hold D                    # until…
///     3.5  release D
///     4    mouse 100 200
///     5    click 640 360
///     5.3  click Retry/First         # see FindAllByPath; a control out of reach is an error in the log
///     5.6  tap Retry/First           # the same with a finger
///     6    tilt 0.3 -0.9 0
///     7    gamepad 0 Pad             # plugs it in; without a name, out
///     8    axis 0 1 0.75             # gamepad, axis, value
///     9    type some text
class InputScript
{
public:
    /// A line that cannot be read is a FormatError that names it.
    explicit InputScript(std::string_view text);

    /// Reports everything that is due by now.
    void Play(float seconds);

private:
    /// Where it lies is only known when its time has come.
    struct ControlPress
    {
        std::string path;
        bool byFinger;
    };
    struct Timed
    {
        float seconds;
        std::variant<InputEvent, ControlPress> event;
    };
    static void Press(const ControlPress& press);
    void AddLine(std::string_view line);

    std::vector<Timed> m_events; // by time
    size_t m_next = 0;
};

} // namespace engine
