#pragma once

#include "engine/objects/Component.h"

#include <deque>
#include <string>

namespace engine
{
struct LogLine;
class TextLabel;
} // namespace engine

namespace Brenzo::Core
{

/// Shows the latest lines of the engine's log on a panel that a button opens and closes.
class ConsoleViewer : public engine::Component
{
    ENGINE_TYPE(ConsoleViewer, engine::Component)

public:
    void ToggleConsole();

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnConsoleLogged(const engine::LogLine& line);

    engine::Ref<engine::SceneObject> m_panel;
    engine::Ref<engine::TextLabel> m_text;
    int m_maxLogs = 30;

    std::deque<std::string> m_logs; // oldest first
    int m_listener = 0;
};

} // namespace Brenzo::Core
