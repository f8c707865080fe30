#pragma once

#include "base/Enum.h"
#include "engine/log/Log.h"

#include <compare>
#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace DebugLogCategories
{

inline constexpr std::string_view Default = "Default";
inline constexpr std::string_view Krell = "Krell"; // the engine's log
inline constexpr std::string_view LocalNotifications = "LocalNotifications";

} // namespace DebugLogCategories

enum class LogSeverity : int32_t
{
    Log,
    Warning,
    Error,
};
ENUM_NAMES(LogSeverity, Log, Warning, Error)

/// A line of the log as testers read it.
class BrenzoLogMessage
{
public:
    /// Gets the next number.
    BrenzoLogMessage(engine::LogLine line, std::string_view category);

    int32_t Id() const { return m_id; } // counts all messages since the start of the program
    const std::string& Message() const { return m_line.text; }
    LogSeverity Severity() const;
    std::string_view Category() const { return m_category; }
    /// From whoever asked the log to write, outwards. Naming the callers takes a while.
    std::string StackTrace() const;
    /// Message and stack trace.
    std::string GetMessageString() const;

    std::strong_ordering operator<=>(const BrenzoLogMessage& other) const { return m_id <=> other.m_id; }
    bool operator==(const BrenzoLogMessage& other) const { return m_id == other.m_id; }

private:
    int32_t m_id;
    engine::LogLine m_line;
    std::string_view m_category;
};

/// Messages by severity, each list in the order in which they came. Copies share the messages.
class BrenzoLogMessageSet
{
public:
    using MessagePtr = std::shared_ptr<const BrenzoLogMessage>;
    using Messages = std::deque<MessagePtr>;

    /// Those of the chosen severities, in the order in which they came.
    std::vector<MessagePtr> GetMessages(bool log, bool warning, bool error) const;
    /// What contains the text, whatever its case, and is of one of the categories. Without a text or categories that
    /// does not matter.
    BrenzoLogMessageSet FilterMessages(const std::optional<std::string>& text,
                                       const std::optional<std::vector<std::string>>& categories) const;

    int LogMessageCount() const { return static_cast<int>(LogMessages.size()); }
    int WarningMessageCount() const { return static_cast<int>(WarningMessages.size()); }
    int ErrorMessageCount() const { return static_cast<int>(ErrorMessages.size()); }

    Messages LogMessages;
    Messages WarningMessages;
    Messages ErrorMessages; // and exceptions
};
