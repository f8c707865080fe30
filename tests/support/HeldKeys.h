#pragma once

#include "engine/input/InputEvents.h"

#include <set>

/// The keys on which a script has its fingers. The game hears only of changes.
class HeldKeys
{
public:
    ~HeldKeys() { LetGo(); }

    void Hold(engine::Key key, bool down)
    {
        if (down ? m_held.insert(key).second : m_held.erase(key) > 0)
            engine::InputQueue::Add(engine::KeyEvent{key, down});
    }
    /// While it is wanted: down in one frame, up in the next.
    void Drum(engine::Key key, bool wanted) { Hold(key, wanted && !m_held.contains(key)); }
    void LetGo()
    {
        while (!m_held.empty())
            Hold(*m_held.begin(), false);
    }

private:
    std::set<engine::Key> m_held;
};
