/*
 * Keeps the latest log entries as finished text and shows them joined in one label. OnCreate
 * starts listening on the main thread, each line then passes through OnConsoleLogged, and
 * OnDestroy stops the listening. Toggling only shows or hides the panel, so entries are gathered
 * while it is closed too.
 */
#include "core/developer/ConsoleViewer.h"

#include "base/Format.h"
#include "engine/controls/TextLabel.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core
{

namespace
{

const char* NameOf(engine::LogType type)
{
    switch (type)
    {
    case engine::LogType::Plain:
        return "Log";
    case engine::LogType::Warning:
        return "Warning";
    case engine::LogType::Error:
        return "Error";
    default:
        return "Exception";
    }
}

} // namespace

void ConsoleViewer::Describe(engine::TypeBuilder<ConsoleViewer>& type)
{
    type.Field("m_panel", &ConsoleViewer::m_panel)
        .Field("m_text", &ConsoleViewer::m_text)
        .Field("m_maxLogs", &ConsoleViewer::m_maxLogs)
        .Method("ToggleConsole", &ConsoleViewer::ToggleConsole);
}

void ConsoleViewer::OnCreate()
{
    // The listener holds a bare this, so it has to be removed before the component is gone.
    m_listener = engine::Log::AddListener(engine::Log::Thread::Main,
                                          [this](const engine::LogLine& line) { OnConsoleLogged(line); });
    engine::Log::Plain("Console Viewer Initialized");
}

void ConsoleViewer::OnDestroy()
{
    engine::Log::RemoveListener(m_listener);
}

void ConsoleViewer::OnConsoleLogged(const engine::LogLine& line)
{
    m_logs.push_back(base::Format("[{0}] {1}\n{2}\n", NameOf(line.type), line.text, line.Stack()));
    // With the limit at 30, the 31st entry pushes out the first.
    while (static_cast<int>(m_logs.size()) > m_maxLogs)
        m_logs.pop_front();

    // The text is joined anew for each line, because old entries drop off its front.
    std::string text;
    for (const std::string& log : m_logs)
        text += log;
    if (m_text)
        m_text->SetText(std::move(text));
}

void ConsoleViewer::ToggleConsole()
{
    m_panel->SetActive(!m_panel->ActiveSelf());
}

} // namespace Brenzo::Core
