/*
 * Fills and colours the lines of the log list and the severity buttons beside them. Both must be
 * given the screen first, by InitUI or Init, because they report presses to it without a check.
 * The screen calls SetPressed on them in turn to show its own state.
 */
#include "devtools/log/DebugLogRows.h"

#include "base/Format.h"
#include "devtools/log/CategoryFilterScreen.h"
#include "devtools/log/DebugLoggingScreen.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextLabel.h"
#include "engine/types/TypeBuilder.h"

void DebugLogMessageUI::Describe(engine::TypeBuilder<DebugLogMessageUI>& type)
{
    using Self = DebugLogMessageUI;
    type.Field("m_text", &Self::m_text)
        .Field("m_background", &Self::m_background)
        .Field("m_categoryImage", &Self::m_categoryImage)
        .Field("m_logImage", &Self::m_logImage)
        .Field("m_warningImage", &Self::m_warningImage)
        .Field("m_errorImage", &Self::m_errorImage)
        .Field("m_unselectedColour", &Self::m_unselectedColour)
        .Field("m_selectedColour", &Self::m_selectedColour)
        .Method("OnPressed", &Self::OnPressed);
}

void DebugLogMessageUI::InitUI(BrenzoLogMessageSet::MessagePtr message, DebugLoggingScreen& screen)
{
    // Lines are reused for other messages, so all three icons are set each time and at most one
    // stays active. The background is left to SetPressed, which the screen calls right after.
    m_message = std::move(message);
    m_screen = &screen;
    m_text->SetText(m_message->Message());
    m_logImage->SetActive(m_message->Severity() == LogSeverity::Log);
    m_warningImage->SetActive(m_message->Severity() == LogSeverity::Warning);
    m_errorImage->SetActive(m_message->Severity() == LogSeverity::Error);
    m_categoryImage->SetColour(screen.FilterScreen().GetCategoryColor(m_message->Category()));
}

void DebugLogMessageUI::SetPressed(bool pressed)
{
    m_background->SetColour(pressed ? m_selectedColour : m_unselectedColour);
}

void DebugLogMessageUI::OnPressed()
{
    // A second press changes nothing: the line stays pressed until the screen calls
    // SetPressed(false) on it.
    SetPressed(true);
    m_screen->OnMessageClicked(*this);
}

void LogSeverityFilterButtonUI::Describe(engine::TypeBuilder<LogSeverityFilterButtonUI>& type)
{
    using Self = LogSeverityFilterButtonUI;
    type.Field("m_severity", &Self::m_severity)
        .Field("m_unselectedColour", &Self::m_unselectedColour)
        .Field("m_selectedColour", &Self::m_selectedColour)
        .Field("m_background", &Self::m_background)
        .Field("m_text", &Self::m_text)
        .Field("m_toggle", &Self::m_toggle)
        .Method("OnPressed", &Self::OnPressed);
}

void LogSeverityFilterButtonUI::Init(DebugLoggingScreen& screen)
{
    m_screen = &screen;
}

// The screen's own refresh also comes through here, with the value the screen already holds. The
// screen then finds no change and does not refresh again, which keeps the two from calling each
// other endlessly.
void LogSeverityFilterButtonUI::SetPressed(bool pressed)
{
    m_isPressed = pressed;
    m_background->SetColour(pressed ? m_selectedColour : m_unselectedColour);
    m_toggle->SetIsOnSilently(pressed);
    m_screen->OnSeverityFilterEnabled(m_severity, pressed);
}

void LogSeverityFilterButtonUI::SetNumMessages(int count)
{
    m_text->SetText(base::Format("{0}\n({1})", m_severity, count));
}
