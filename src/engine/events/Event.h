#pragma once

#include "engine/objects/Object.h"

#include <cstring>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine
{

/// Keeps a plain class's handler subscribed; the handler goes when this ends. Outliving the event is fine.
class [[nodiscard]] Subscription
{
public:
    Subscription() = default;
    explicit Subscription(std::function<void()> end) : m_end(std::move(end)) {}
    Subscription(Subscription&& other) noexcept : m_end(std::exchange(other.m_end, nullptr)) {}
    Subscription& operator=(Subscription&& other) noexcept
    {
        if (this != &other)
        {
            End();
            m_end = std::exchange(other.m_end, nullptr);
        }
        return *this;
    }
    ~Subscription() { End(); }
    void End()
    {
        if (const auto end = std::exchange(m_end, nullptr))
            end();
    }
    explicit operator bool() const { return m_end != nullptr; }

private:
    std::function<void()> m_end;
};

/// For the error barrier: an exception that leaves a handler goes to the log, and the next handler runs.
void ReportHandlerError(const Object* owner);

/// One who listens to an event, whatever its arguments.
struct EventHandler
{
    bool IsThere() const { return !owned || owner; }
    bool operator==(const EventHandler& other) const;

    Ref<Object> owner;
    bool owned;
    void (*invoke)() = nullptr; // takes this handler and the event's arguments
    void* target = nullptr;
    alignas(void*) char method[2 * sizeof(void*)] = {};
    std::shared_ptr<void> function = nullptr; // in place of target and method
};

/// What all events have in common: compiled once, where each kind of event would bring its own.
class EventHandlers
{
public:
    EventHandlers() = default;
    EventHandlers(const EventHandlers&) = delete;
    EventHandlers& operator=(const EventHandlers&) = delete;
    ~EventHandlers();

    void Clear();
    bool HasHandlers() const;

protected:
    using List = std::vector<EventHandler>;

    void Push(EventHandler handler);
    Subscription Subscribe(EventHandler handler);
    void RemoveLast(const EventHandler& handler);
    /// The list as it is now, whatever handlers do to it; none when it is empty.
    std::shared_ptr<const List> Current() const { return m_state ? NotEmpty() : nullptr; }

private:
    struct State;
    std::shared_ptr<const List> NotEmpty() const;

    std::shared_ptr<State> m_state;
};

/// Handlers run in order of subscription, on those present when the raise began. A handler subscribed by an object ends
/// with that object, so events may outlive whoever listens.
template <typename... Arguments>
class Event : public EventHandlers
{
    using Function = std::function<void(Arguments...)>;
    using Invoke = void (*)(const EventHandler&, Arguments...);

public:
    template <typename Owner, typename Class>
        requires std::derived_from<Owner, Object> && std::derived_from<Owner, Class>
    void Add(Owner* owner, void (Class::*method)(Arguments...))
    {
        Push(HandlerOf(owner, method));
    }
    /// Removes the last equal subscription; without one it does nothing.
    template <typename Owner, typename Class>
        requires std::derived_from<Owner, Object> && std::derived_from<Owner, Class>
    void Remove(Owner* owner, void (Class::*method)(Arguments...))
    {
        RemoveLast(HandlerOf(owner, method));
    }
    /// A function that lives as long as its owner.
    void Add(Object* owner, Function function) { Push(HandlerOf(owner, std::move(function))); }
    /// For plain classes and functions.
    Subscription Add(Function function) { return Subscribe(HandlerOf(nullptr, std::move(function))); }

    /// Tells whether there was a handler. An argument may be a reference, which handlers change.
    bool Raise(Arguments... arguments) const
    {
        const std::shared_ptr<const List> handlers = Current();
        if (!handlers)
            return false;
        bool called = false;
        for (const EventHandler& handler : *handlers)
        {
            if (!handler.IsThere())
                continue;
            called = true;
            try
            {
                reinterpret_cast<Invoke>(handler.invoke)(handler, arguments...);
            }
            catch (...)
            {
                ReportHandlerError(handler.owner.get());
            }
        }
        return called;
    }

private:
    template <typename Owner, typename Class>
    static EventHandler HandlerOf(Owner* owner, void (Class::*method)(Arguments...))
    {
        static_assert(sizeof(method) <= sizeof(EventHandler::method));
        const Invoke invoke = [](const EventHandler& self, Arguments... arguments) {
            void (Class::*called)(Arguments...);
            std::memcpy(&called, self.method, sizeof(called));
            (static_cast<Class*>(self.target)->*called)(static_cast<Arguments>(arguments)...);
        };
        EventHandler handler{static_cast<Object*>(owner), true, reinterpret_cast<void (*)()>(invoke)};
        handler.target = static_cast<Class*>(owner);
        std::memcpy(handler.method, &method, sizeof(method));
        return handler;
    }
    static EventHandler HandlerOf(Object* owner, Function function)
    {
        const Invoke invoke = [](const EventHandler& self, Arguments... arguments) {
            (*static_cast<Function*>(self.function.get()))(static_cast<Arguments>(arguments)...);
        };
        EventHandler handler{owner, owner != nullptr, reinterpret_cast<void (*)()>(invoke)};
        handler.function = std::make_shared<Function>(std::move(function));
        return handler;
    }
};

} // namespace engine
