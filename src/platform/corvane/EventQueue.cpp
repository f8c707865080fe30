/*
 * Reads the platform's JSON messages and keeps events until they are taken, in their order of
 * arrival. Add puts an event at the back and Take gets one from the front, both under the same
 * mutex.
 */
#include "platform/corvane/EventQueue.h"

#include "base/Errors.h"
#include "content/economy/JsonReads.h"

namespace Corvane::Games
{

std::optional<Brenzo::Core::JsonMap> ParseMessage(std::string_view text)
{
    Brenzo::Core::JsonValue message = ReadJson(text);
    auto* map = message.As<Brenzo::Core::JsonMap>();
    return map ? std::optional(std::move(*map)) : std::nullopt;
}

CorvaneEvent CorvaneEvent::Parse(std::string_view text)
{
    const auto event = ParseMessage(text);
    if (!event)
        throw base::Error("this is no event of the platform: " + std::string(text));
    return {ReadText(*event, "eventId", ""), ReadText(*event, "eventMsg", "")};
}

void EventQueue::Add(CorvaneEvent event)
{
    const std::lock_guard lock(m_mutex);
    m_events.push_back(std::move(event));
}

// Gives none at once when the queue is empty, instead of waiting for an event.
std::optional<CorvaneEvent> EventQueue::Take()
{
    const std::lock_guard lock(m_mutex);
    if (m_events.empty())
        return std::nullopt;
    // Moved out first, because pop_front destroys the element.
    CorvaneEvent first = std::move(m_events.front());
    m_events.pop_front();
    return first;
}

} // namespace Corvane::Games
