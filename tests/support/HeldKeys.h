#pragma once

#include "engine/input/InputEvents.h"
#include "engine/time/Time.h"

#include <cmath>
#include <functional>
#include <set>
#include <utility>

/// The keys on which a script has its fingers. The game hears only of changes, perhaps from another device.
class HeldKeys
{
public:
    using Press = std::function<void(engine::Key key, bool down)>;

    HeldKeys() = default;
    explicit HeldKeys(Press press) : m_press(std::move(press)) {}
    ~HeldKeys() { LetGo(); }

    void Hold(engine::Key key, bool down)
    {
        if (down ? m_held.insert(key).second : m_held.erase(key) > 0)
            m_press(key, down);
    }
    /// While it is wanted: down in one frame, up in the next.
    void Drum(engine::Key key, bool wanted) { Hold(key, wanted && !m_held.contains(key)); }
    /// Called in each frame: four times a second, as most people shoot.
    void Tap(engine::Key key) { Hold(key, std::fmod(engine::Time::UnscaledGame(), 0.25f) < 0.1f); }
    void LetGo()
    {
        while (!m_held.empty())
            Hold(*m_held.begin(), false);
    }

private:
    Press m_press = [](engine::Key key, bool down) { engine::InputQueue::Add(engine::KeyEvent{key, down}); };
    std::set<engine::Key> m_held;
};
