/*
 * Turns log lines into numbered messages and selects among them. The number given at construction
 * is what lets GetMessages merge the lists by severity back into one sequence.
 */
#include "telemetry/log/BrenzoLogMessage.h"

#include "utils/values/Texts.h"

#include <algorithm>
#include <atomic>
#include <iterator>

namespace
{

// Atomic because messages can be made on several threads at once.
std::atomic<int32_t> nextMessageId = 0;

} // namespace

// The category is kept as a view, so its text must outlive the message, as the constants do.
BrenzoLogMessage::BrenzoLogMessage(engine::LogLine line, std::string_view category)
    : m_id(nextMessageId++), m_line(std::move(line)), m_category(category)
{}

LogSeverity BrenzoLogMessage::Severity() const
{
    switch (m_line.type)
    {
    case engine::LogType::Plain:
        return LogSeverity::Log;
    case engine::LogType::Warning:
        return LogSeverity::Warning;
    // Whatever is neither plain nor a warning counts as an error.
    default:
        return LogSeverity::Error;
    }
}

std::string BrenzoLogMessage::StackTrace() const
{
    const std::string stack = m_line.Stack();
    // Finds the last logging frame. A failed search gives npos, which plus 1 wraps to 0, so 0
    // means neither name occurs.
    const size_t logger = std::max(stack.rfind("Brenzo::Core::Logging::") + 1, stack.rfind("Log2::") + 1);
    // Starts after the line of that frame: "a\nLog2::Write\nGame::Run" leaves "Game::Run". If no
    // line follows, the result is empty.
    return logger == 0 ? stack : stack.substr(std::min(stack.find('\n', logger), stack.size() - 1) + 1);
}

std::string BrenzoLogMessage::GetMessageString() const
{
    return Message() + "\n\n" + StackTrace();
}

std::vector<BrenzoLogMessageSet::MessagePtr> BrenzoLogMessageSet::GetMessages(bool log, bool warning, bool error) const
{
    std::vector<MessagePtr> messages;
    const auto add = [&messages](const Messages& list) { messages.insert(messages.end(), list.begin(), list.end()); };
    if (log)
        add(LogMessages);
    if (warning)
        add(WarningMessages);
    if (error)
        add(ErrorMessages);
    // The lists were appended one after another, so the numbers restore the order across
    // severities.
    std::ranges::sort(messages, {}, [](const MessagePtr& message) { return message->Id(); });
    return messages;
}

BrenzoLogMessageSet BrenzoLogMessageSet::FilterMessages(const std::optional<std::string>& text,
                                                        const std::optional<std::vector<std::string>>& categories) const
{
    const auto keeps = [&](const MessagePtr& message) {
        // The category is checked first because the text search builds the stack trace, which is
        // slow. An empty list of categories, unlike a missing one, keeps nothing.
        return (!categories || std::ranges::find(*categories, message->Category()) != categories->end()) &&
               (!text || Utils::StringContainsIgnoreCase(message->GetMessageString(), *text));
    };
    BrenzoLogMessageSet filtered;
    std::ranges::copy_if(LogMessages, std::back_inserter(filtered.LogMessages), keeps);
    std::ranges::copy_if(WarningMessages, std::back_inserter(filtered.WarningMessages), keeps);
    std::ranges::copy_if(ErrorMessages, std::back_inserter(filtered.ErrorMessages), keeps);
    return filtered;
}
