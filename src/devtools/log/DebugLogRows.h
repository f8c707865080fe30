/*
 * Declares the two widgets that the logging screen drives: one stands for a single message, the
 * other for a whole severity. Each keeps a reference to the screen, set after creation, and passes
 * presses on to it, while the screen decides what is listed.
 */
#pragma once

#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"
#include "telemetry/log/BrenzoLogMessage.h"

namespace engine
{
class Graphic;
class TextLabel;
class Toggle;
} // namespace engine
class DebugLoggingScreen;

/// A line of the log in the list.
class DebugLogMessageUI : public engine::Component
{
    ENGINE_TYPE(DebugLogMessageUI, engine::Component)

public:
    void InitUI(BrenzoLogMessageSet::MessagePtr message, DebugLoggingScreen& screen);
    const BrenzoLogMessageSet::MessagePtr& Message() const { return m_message; }
    void SetPressed(bool pressed);
    void OnPressed();

private:
    engine::Ref<engine::TextLabel> m_text;
    engine::Ref<engine::Graphic> m_background;
    engine::Ref<engine::Graphic> m_categoryImage;
    engine::Ref<engine::SceneObject> m_logImage;
    engine::Ref<engine::SceneObject> m_warningImage;
    engine::Ref<engine::SceneObject> m_errorImage;
    engine::Colour m_unselectedColour;
    engine::Colour m_selectedColour;

    // Empty until InitUI, then replaced whenever the line is given another message. The screen
    // reads it back to find the selected message again after a refresh.
    BrenzoLogMessageSet::MessagePtr m_message;
    engine::Ref<DebugLoggingScreen> m_screen;
};

/// Shows how many messages of a severity there are, and switches them off and on.
class LogSeverityFilterButtonUI : public engine::Component
{
    ENGINE_TYPE(LogSeverityFilterButtonUI, engine::Component)

public:
    void Init(DebugLoggingScreen& screen);
    LogSeverity Severity() const { return m_severity; }
    void SetPressed(bool pressed);
    void SetNumMessages(int count);
    // Flips the last state set, whether that came from a press or from the screen, so both must go
    // through SetPressed.
    void OnPressed() { SetPressed(!m_isPressed); }

private:
    LogSeverity m_severity = LogSeverity::Log;
    engine::Colour m_unselectedColour;
    engine::Colour m_selectedColour;
    engine::Ref<engine::Graphic> m_background;
    engine::Ref<engine::TextLabel> m_text;
    engine::Ref<engine::Toggle> m_toggle;

    engine::Ref<DebugLoggingScreen> m_screen;
    bool m_isPressed = false;
};
