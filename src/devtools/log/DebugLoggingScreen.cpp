/*
 * Takes a snapshot of the log, narrows it by category and text, then by severity, and puts the
 * result into a fixed pool of rows. Entering the screen or clearing the log takes a new snapshot;
 * changing a filter only narrows the old one again. Clicks on rows and severity buttons come back
 * here, where the selection and the severity switches are kept.
 */
#include "devtools/log/DebugLoggingScreen.h"

#include "base/Format.h"
#include "devtools/log/CategoryFilterScreen.h"
#include "devtools/log/DebugLogRows.h"
#include "engine/controls/Layout.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/TextLabel.h"
#include "engine/device/Clipboard.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "telemetry/log/BrenzoLog.h"

using engine::Log;

void DebugLoggingScreen::Describe(engine::TypeBuilder<DebugLoggingScreen>& type)
{
    using Self = DebugLoggingScreen;
    type.Field("m_filterScreen", &Self::m_filterScreen)
        .Field("m_messageTemplate", &Self::m_messageTemplate)
        .Field("m_messageContainer", &Self::m_messageContainer)
        .Field("m_scrollView", &Self::m_scrollView)
        .Field("m_detailText", &Self::m_detailText)
        .Field("m_severityButtons", &Self::m_severityButtons)
        .Field("m_filterInfoText", &Self::m_filterInfoText)
        .Method("FilterOnClick", &Self::FilterOnClick)
        .Method("CloseOnClick", &Self::CloseOnClick)
        .Method("CopyToClipboardOnClick", &Self::CopyToClipboardOnClick)
        .Method("CopyAllToClipboardOnClick", &Self::CopyAllToClipboardOnClick)
        .Method("ClearMessagesOnClick", &Self::ClearMessagesOnClick);
}

void DebugLoggingScreen::OnCreate()
{
    UIScreen::OnCreate();
    m_logger = GameContext::Instance()->BrenzoLog;
    // The filter panel and the buttons are prepared before the first refresh, which reads the
    // enabled categories and makes each button call back into this screen.
    m_filterScreen->Init();
    m_filterScreen->OnScreenClosed.Add(this, &DebugLoggingScreen::OnFilterScreenClosed);
    for (const auto& button : m_severityButtons)
        button->Init(*this);
}

void DebugLoggingScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    RefreshUI(true);
}

void DebugLoggingScreen::RefreshUI(bool refreshData)
{
    // Messages come first: the counts on the severity buttons are taken from the filtered set that
    // this call rebuilds.
    RefreshMessages(refreshData);
    RefreshSeverityFilters();
    RefreshFilterInfo();
}

// Messages

void DebugLoggingScreen::MakeRows()
{
    // One row for each message the log can hold, so later refreshes only switch rows on and off
    // and never create any.
    for (int i = 0; i < m_logger->TotalCapacity(); ++i)
    {
        engine::SceneObject* row = engine::Instantiate(*m_messageTemplate, m_messageContainer.get());
        m_messages.push_back(row->GetComponent<DebugLogMessageUI>());
    }
}

void DebugLoggingScreen::RefreshMessages(bool refreshData)
{
    if (m_messages.empty())
        MakeRows();
    if (refreshData)
        m_messageData = m_logger->Messages();
    // Severity is left out of this set on purpose, so a button still shows how many messages its
    // severity has while that severity is switched off.
    m_filteredMessageData =
        m_messageData.FilterMessages(m_filterScreen->MessageFilter(), m_filterScreen->EnabledCategories());

    // Taken before the loop, since InitUI gives the rows other messages. The selection follows the
    // message, not the row: if the selected message moves from row 5 to row 2 because earlier ones
    // are filtered out, row 2 becomes the selected one.
    const auto selected = m_selectedMessage ? m_selectedMessage->Message() : nullptr;
    m_selectedMessage = nullptr;
    const auto shown = m_filteredMessageData.GetMessages(s_logEnabled, s_warningEnabled, s_errorEnabled);
    for (size_t i = 0; i < m_messages.size(); ++i)
    {
        DebugLogMessageUI& row = *m_messages[i];
        row.GetObject()->SetActive(i < shown.size());
        // Rows beyond the list are only hidden; they keep their old message until they are used
        // again.
        if (i >= shown.size())
            continue;
        row.InitUI(shown[i], *this);
        row.SetPressed(shown[i] == selected);
        if (shown[i] == selected) // it may have moved to another row
            m_selectedMessage = &row;
    }
    // The selected message is no longer listed, or there was none. Otherwise the detail text still
    // belongs to it and stays.
    if (!m_selectedMessage)
        m_detailText->SetText("");
    // Switching rows on and off changes the content's height, so it is laid out before the scroll
    // position is set.
    engine::LayoutQueue::LayoutNow(*m_scrollView->Content());
    m_scrollView->SetVerticalPosition(0.0f); // the newest
}

void DebugLoggingScreen::OnMessageClicked(DebugLogMessageUI& row)
{
    if (m_selectedMessage == &row)
        return;
    // The new row has already coloured itself as pressed, so only the former one needs releasing
    // here.
    if (m_selectedMessage)
        m_selectedMessage->SetPressed(false);
    m_selectedMessage = &row;
    m_detailText->SetText(row.Message()->GetMessageString());
}

// Filters

bool& DebugLoggingScreen::Shows(LogSeverity severity)
{
    // Returns a reference, so the same choice serves for reading a switch and for changing it. A
    // severity other than Log or Warning uses the error switch.
    switch (severity)
    {
    case LogSeverity::Log:
        return s_logEnabled;
    case LogSeverity::Warning:
        return s_warningEnabled;
    default:
        return s_errorEnabled;
    }
}

void DebugLoggingScreen::RefreshSeverityFilters()
{
    const BrenzoLogMessageSet& messages = m_filteredMessageData;
    for (const auto& button : m_severityButtons)
    {
        button->SetPressed(Shows(button->Severity()));
        button->SetNumMessages(button->Severity() == LogSeverity::Log       ? messages.LogMessageCount()
                               : button->Severity() == LogSeverity::Warning ? messages.WarningMessageCount()
                                                                            : messages.ErrorMessageCount());
    }
}

void DebugLoggingScreen::OnSeverityFilterEnabled(LogSeverity severity, bool enabled)
{
    // Stores the new value and goes on only if it differs from the old one. RefreshSeverityFilters
    // sends unchanged values through here, and those must not rebuild the list.
    if (std::exchange(Shows(severity), enabled) != enabled)
        RefreshMessages(false);
}

void DebugLoggingScreen::RefreshFilterInfo()
{
    const auto& text = m_filterScreen->MessageFilter();
    // With 3 of 12 categories enabled and the text net, this reads 3/12 categories, then Filtering
    // by: "net" on the next line.
    m_filterInfoText->SetText(base::Format("{0}/{1} categories\nFiltering by: {2}",
                                           m_filterScreen->EnabledCategories().size(), m_filterScreen->CategoryCount(),
                                           text ? '"' + *text + '"' : std::string("N/A")));
}

void DebugLoggingScreen::FilterOnClick()
{
    m_filterScreen->GetObject()->SetActive(true);
}

void DebugLoggingScreen::OnFilterScreenClosed()
{
    m_filterScreen->GetObject()->SetActive(false);
    // The snapshot is kept, so the new choice applies to the same messages as before.
    RefreshUI(false);
}

// Buttons

void DebugLoggingScreen::CloseOnClick()
{
    ReturnToPreviousFlowNode();
}

void DebugLoggingScreen::CopyToClipboardOnClick()
{
    if (!m_selectedMessage)
        return Log::Warning("Could not copy debug message to clipboard as no message was selected.");
    engine::Clipboard::SetText(m_selectedMessage->Message()->GetMessageString());
    Log::Plain("Debug message copied to clipboard");
}

void DebugLoggingScreen::CopyAllToClipboardOnClick()
{
    const std::string line = "\n" + std::string(46, '-') + "\n";
    std::string text;
    // Goes through the whole snapshot, whatever the filters hide. The dashed line follows each
    // message, the last one included.
    for (const auto& message : m_messageData.GetMessages(true, true, true))
        text += message->GetMessageString() + line;
    engine::Clipboard::SetText(text);
    Log::Plain("All debug messages copied to clipboard");
}

void DebugLoggingScreen::ClearMessagesOnClick()
{
    m_logger->ClearMessages();
    // The new snapshot no longer has the cleared messages, so the selection and the detail text go
    // with them.
    RefreshUI(true);
}
