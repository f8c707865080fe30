#pragma once

#include "engine/objects/Object.h"

#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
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

/// Handlers run in order of subscription, on those present when the raise began. A handler subscribed by an object ends
/// with that object, so events may outlive whoever listens.
template <typename... Arguments>
class Event
{
public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    template <typename Owner, typename Class>
        requires std::derived_from<Owner, Object> && std::derived_from<Owner, Class>
    void Add(Owner* owner, void (Class::*method)(Arguments...))
    {
        Push(MakeHandler(owner, method));
    }
    /// Removes the last equal subscription; without one it does nothing.
    template <typename Owner, typename Class>
        requires std::derived_from<Owner, Object> && std::derived_from<Owner, Class>
    void Remove(Owner* owner, void (Class::*method)(Arguments...))
    {
        const Handler wanted = MakeHandler(owner, method);
        RemoveLast([&](const Handler& handler) { return handler == wanted; });
    }
    /// A function that lives as long as its owner.
    void Add(Object* owner, std::function<void(Arguments...)> function)
    {
        Push({owner, std::make_shared<std::function<void(Arguments...)>>(std::move(function))});
    }
    /// For plain classes and functions.
    Subscription Add(std::function<void(Arguments...)> function)
    {
        auto shared = std::make_shared<std::function<void(Arguments...)>>(std::move(function));
        Push({nullptr, shared});
        return Subscription([list = std::weak_ptr<State>(m_state), shared] {
            if (const auto state = list.lock())
                state->RemoveLast([&](const Handler& handler) { return handler.function == shared; });
        });
    }
    void Clear()
    {
        if (m_state)
            m_state->Writable().clear();
    }

    /// Tells whether there was a handler. An argument may be a reference, which handlers change.
    bool Raise(Arguments... arguments) const
    {
        if (!m_state || m_state->handlers->empty())
            return false;
        const std::shared_ptr<std::vector<Handler>> snapshot = m_state->handlers;
        bool called = false;
        for (const Handler& handler : *snapshot)
        {
            if (handler.owned && !handler.owner)
                continue;
            called = true;
            try
            {
                if (handler.invoke)
                    handler.invoke(handler, arguments...);
                else
                    (*handler.function)(arguments...);
            }
            catch (...)
            {
                ReportHandlerError(handler.owner.get());
            }
        }
        return called;
    }
    bool HasHandlers() const
    {
        if (m_state)
            for (const Handler& handler : *m_state->handlers)
                if (!handler.owned || handler.owner)
                    return true;
        return false;
    }

private:
    struct Handler
    {
        Handler(Object* owner_, std::shared_ptr<std::function<void(Arguments...)>> function_)
            : owner(owner_), owned(owner_ != nullptr), function(std::move(function_))
        {}
        explicit Handler(Object* owner_) : owner(owner_), owned(true) {}
        bool operator==(const Handler& other) const
        {
            return owner.Bits() == other.owner.Bits() && invoke == other.invoke && target == other.target &&
                   std::memcmp(method, other.method, sizeof(method)) == 0 && function == other.function;
        }

        Ref<Object> owner;
        bool owned;
        void (*invoke)(const Handler&, Arguments...) = nullptr;
        void* target = nullptr;
        alignas(void*) char method[2 * sizeof(void*)] = {};
        std::shared_ptr<std::function<void(Arguments...)>> function;
    };

    /// Shared with running raises, which keep the list as it was when they began.
    struct State
    {
        std::shared_ptr<std::vector<Handler>> handlers = std::make_shared<std::vector<Handler>>();

        std::vector<Handler>& Writable()
        {
            if (handlers.use_count() > 1)
                handlers = std::make_shared<std::vector<Handler>>(*handlers);
            return *handlers;
        }
        template <typename Match>
        void RemoveLast(const Match& match)
        {
            std::vector<Handler>& list = Writable();
            for (size_t i = list.size(); i-- > 0;)
                if (match(list[i]))
                {
                    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
                    return;
                }
        }
    };

    template <typename Owner, typename Class>
    static Handler MakeHandler(Owner* owner, void (Class::*method)(Arguments...))
    {
        static_assert(sizeof(method) <= sizeof(Handler::method));
        Handler handler(static_cast<Object*>(owner));
        handler.target = static_cast<Class*>(owner);
        std::memcpy(handler.method, &method, sizeof(method));
        handler.invoke = [](const Handler& self, Arguments... arguments) {
            void (Class::*called)(Arguments...);
            std::memcpy(&called, self.method, sizeof(called));
            (static_cast<Class*>(self.target)->*called)(static_cast<Arguments>(arguments)...);
        };
        return handler;
    }
    void Push(Handler handler)
    {
        if (!m_state)
            m_state = std::make_shared<State>();
        std::vector<Handler>& list = m_state->Writable();
        if (list.size() == list.capacity()) // a good moment to forget the dead
            std::erase_if(list, [](const Handler& old) { return old.owned && !old.owner; });
        list.push_back(std::move(handler));
    }
    template <typename Match>
    void RemoveLast(const Match& match)
    {
        if (m_state)
            m_state->RemoveLast(match);
    }

    std::shared_ptr<State> m_state;
};

} // namespace engine
