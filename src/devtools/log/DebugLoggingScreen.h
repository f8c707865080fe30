#pragma once

#include "telemetry/log/BrenzoLogMessage.h"
#include "ui/UIScreen.h"

#include <vector>

namespace engine
{
class ScrollView;
class TextLabel;
} // namespace engine
class BrenzoLog;
class CategoryFilterScreen;
class DebugLogMessageUI;
class LogSeverityFilterButtonUI;

/// The latest lines of the log, for testers: which of them show is chosen by severity, category and text. The list is
/// that of the moment when the screen was entered, or the log last cleared.
class DebugLoggingScreen : public UIScreen
{
    ENGINE_TYPE(DebugLoggingScreen, UIScreen)

public:
    void OnScreenEnter() override;
    void OnBackButtonHit() override { CloseOnClick(); }

    void RefreshUI(bool refreshData);
    void OnMessageClicked(DebugLogMessageUI& row);
    void OnSeverityFilterEnabled(LogSeverity severity, bool enabled);
    void OnFilterScreenClosed();
    CategoryFilterScreen& FilterScreen() const { return *m_filterScreen; }

    void FilterOnClick();
    void CloseOnClick();
    void CopyToClipboardOnClick();
    void CopyAllToClipboardOnClick();
    void ClearMessagesOnClick();

protected:
    void OnCreate() override;

private:
    /// Kept for the whole process.
    static bool& Shows(LogSeverity severity);
    void MakeRows();
    void RefreshMessages(bool refreshData);
    void RefreshSeverityFilters();
    void RefreshFilterInfo();

    engine::Ref<CategoryFilterScreen> m_filterScreen;
    engine::Ref<engine::SceneObject> m_messageTemplate;
    engine::Ref<engine::SceneObject> m_messageContainer;
    engine::Ref<engine::ScrollView> m_scrollView;
    engine::Ref<engine::TextLabel> m_detailText;
    std::vector<engine::Ref<LogSeverityFilterButtonUI>> m_severityButtons;
    engine::Ref<engine::TextLabel> m_filterInfoText;

    static inline bool s_logEnabled = true;
    static inline bool s_warningEnabled = true;
    static inline bool s_errorEnabled = true;

    engine::Ref<BrenzoLog> m_logger;
    std::vector<engine::Ref<DebugLogMessageUI>> m_messages; // made once, as many as the log can keep
    BrenzoLogMessageSet m_messageData;
    BrenzoLogMessageSet m_filteredMessageData; // whatever its severity
    engine::Ref<DebugLogMessageUI> m_selectedMessage;
};
