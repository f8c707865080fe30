#pragma once

#include "core/json/JsonValue.h"

#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

namespace Corvane::Games
{

/// What the platform's library tells unasked.
struct CorvaneEvent
{
    /// An error when the text is no such event.
    static CorvaneEvent Parse(std::string_view text);

    std::string eventId;
    std::string eventMsg; // JSON that depends on the id
};

/// A JSON object; none for any other text.
std::optional<Brenzo::Core::JsonMap> ParseMessage(std::string_view text);

/// Filled by the platform's threads, emptied by ours.
class EventQueue
{
public:
    void Add(CorvaneEvent event);
    std::optional<CorvaneEvent> Take();

private:
    std::mutex m_mutex;
    std::deque<CorvaneEvent> m_events;
};

} // namespace Corvane::Games
