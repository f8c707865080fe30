/*
 * Keeps an event's handlers in a shared list that is copied only when it is changed while a raise
 * still walks through it. The list is made with the first subscription, so an event without
 * listeners holds just an empty pointer. A Subscription points weakly at that state, which is why
 * it may end after the event has gone.
 */
#include "engine/events/Event.h"

#include "engine/log/Log.h"

#include <algorithm>
#include <cstring>

namespace engine
{

void ReportHandlerError(const Object* owner)
{
    Log::CurrentException(owner ? owner->Path() : "An event handler");
}

bool EventHandler::operator==(const EventHandler& other) const
{
    // A function is compared by its shared pointer, so only copies of one handler are equal, not
    // two handlers made from the same function.
    return owner.Bits() == other.owner.Bits() && invoke == other.invoke && target == other.target &&
           std::memcmp(method, other.method, sizeof(method)) == 0 && function == other.function;
}

/// Shared with running raises, which keep the list as it was when they began.
struct EventHandlers::State
{
    std::shared_ptr<List> handlers = std::make_shared<List>();

    List& Writable()
    {
        // A second holder is a raise in progress; it keeps the old list and the change goes into a
        // new one.
        if (handlers.use_count() > 1)
            handlers = std::make_shared<List>(*handlers);
        return *handlers;
    }
    void RemoveLast(const EventHandler& handler)
    {
        List& list = Writable();
        const auto last = std::find(list.rbegin(), list.rend(), handler);
        // A reverse iterator's base lies one further on: for a match at index 1, last.base() is
        // index 2 and the next one's base is index 1.
        if (last != list.rend())
            list.erase(std::next(last).base());
    }
};

EventHandlers::~EventHandlers() = default;

void EventHandlers::Clear()
{
    if (m_state)
        m_state->Writable().clear();
}

bool EventHandlers::HasHandlers() const
{
    return m_state && std::ranges::any_of(*m_state->handlers, &EventHandler::IsThere);
}

std::shared_ptr<const EventHandlers::List> EventHandlers::NotEmpty() const
{
    // Needs m_state, which Current checks first.
    return m_state->handlers->empty() ? nullptr : m_state->handlers;
}

void EventHandlers::Push(EventHandler handler)
{
    if (!m_state)
        m_state = std::make_shared<State>();
    List& list = m_state->Writable();
    // Sweeping just before the list would have to grow may spare the growth.
    if (list.size() == list.capacity()) // a good moment to forget the dead
        std::erase_if(list, [](const EventHandler& old) { return !old.IsThere(); });
    list.push_back(std::move(handler));
}

Subscription EventHandlers::Subscribe(EventHandler handler)
{
    Push(handler);
    return Subscription([list = std::weak_ptr<State>(m_state), handler = std::move(handler)] {
        if (const auto state = list.lock())
            state->RemoveLast(handler);
    });
}

void EventHandlers::RemoveLast(const EventHandler& handler)
{
    if (m_state)
        m_state->RemoveLast(handler);
}

} // namespace engine
