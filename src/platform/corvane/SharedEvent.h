#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace Corvane::Games
{

/// An event that handlers of any thread may join and leave, also while it is raised: that counts from the next time.
template <typename... Arguments>
class SharedEvent
{
public:
    using Handler = std::function<void(Arguments...)>;

    /// Names the handler, for `Remove`.
    int Add(Handler handler)
    {
        const std::lock_guard lock(m_mutex);
        auto changed = std::make_shared<Handlers>(*m_handlers);
        changed->emplace_back(++m_lastName, std::move(handler));
        m_handlers = std::move(changed);
        return m_lastName;
    }
    void Remove(int name)
    {
        const std::lock_guard lock(m_mutex);
        auto changed = std::make_shared<Handlers>(*m_handlers);
        std::erase_if(*changed, [name](const auto& entry) { return entry.first == name; });
        m_handlers = std::move(changed);
    }
    void Raise(const Arguments&... arguments) const
    {
        for (const auto& [name, handler] : *Present())
            handler(arguments...);
    }

private:
    using Handlers = std::vector<std::pair<int, Handler>>;

    std::shared_ptr<const Handlers> Present() const
    {
        const std::lock_guard lock(m_mutex);
        return m_handlers;
    }

    mutable std::mutex m_mutex;
    std::shared_ptr<const Handlers> m_handlers = std::make_shared<Handlers>();
    int m_lastName = 0;
};

} // namespace Corvane::Games
