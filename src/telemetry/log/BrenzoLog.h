#pragma once

#include "engine/objects/Component.h"
#include "telemetry/log/BrenzoLogMessage.h"

#include <memory>

/// Keeps the latest lines of the engine's log, for testers without a debugger: see DebugLoggingScreen. Lines come from
/// any thread.
class BrenzoLog : public engine::Component
{
    ENGINE_TYPE(BrenzoLog, engine::Component)

public:
    using Severity = LogSeverity;

    BrenzoLog();
    ~BrenzoLog() override;

    /// A copy, which later lines do not change.
    BrenzoLogMessageSet Messages() const;
    void ClearMessages();
    int TotalCapacity() const { return m_logCapacity + m_warningCapacity + m_errorCapacity; }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    /// Outlives the component while a thread is still writing a line.
    struct Captured;

    int m_logCapacity = 128;
    int m_warningCapacity = 128;
    int m_errorCapacity = 128;
    std::shared_ptr<Captured> m_captured;
    int m_listener = 0;
};
