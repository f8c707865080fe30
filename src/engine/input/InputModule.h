#pragma once

#include "engine/Engine.h"

namespace engine
{

/// Reads the window system's events: keys, mouse, touches, gamepads, and what happens to the window itself.
class InputModule final : public EngineModule
{
public:
    explicit InputModule(bool window);
    ~InputModule() override;
    void ReadInput() override;

private:
    void ReadWindow();

    bool m_window;
};

} // namespace engine
