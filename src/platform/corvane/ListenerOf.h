#pragma once

#include "engine/log/Log.h"
#include "platform/android/AndroidBridge.h"

#include <mutex>
#include <string_view>

namespace Corvane::Games
{

/// Base of what the platform's library tells its news, on threads of its own, and keeps for as long as it likes: also
/// when the one whom they concern is gone.
template <typename Owner>
class ListenerOf : public Android::Proxy
{
public:
    ListenerOf(std::string_view interfaceName, Owner& owner) : Proxy(interfaceName), m_owner(&owner) {}

    /// The owner's last word. Waits until whatever runs for it has ended.
    void Forget()
    {
        const std::lock_guard lock(m_mutex);
        m_owner = nullptr;
    }

    /// No error may get back to the library.
    Android::Value Invoke(std::string_view method, const Android::Arguments& arguments) final
    {
        const std::lock_guard lock(m_mutex);
        try
        {
            if (m_owner)
                Hear(*m_owner, method, arguments);
        }
        catch (...)
        {
            engine::Log::CurrentException("news of the platform");
        }
        return {};
    }

protected:
    virtual void Hear(Owner& owner, std::string_view method, const Android::Arguments& arguments) = 0;

private:
    std::recursive_mutex m_mutex; // news may bring more
    Owner* m_owner;
};

} // namespace Corvane::Games
