/*
 * Runs a control's stored calls and then the functions added by code, each behind its own error
 * barrier, so one that throws is reported and the rest still run. Targets and owners are asked for
 * just before their call, so one that an earlier call destroyed is skipped.
 */
#include "engine/events/Binding.h"

#include "engine/events/Event.h"

#include <algorithm>

namespace engine
{

bool CallByName(Object& target, std::string_view method, const Argument& argument)
{
    const Method* found = target.GetType().FindMethod(method);
    if (!found)
        return false;
    try
    {
        found->call(&target, argument);
    }
    catch (...)
    {
        // The answer stays true: the method was found, only its run failed.
        ReportHandlerError(&target);
    }
    return true;
}

void BindingList::Raise(const Argument& reported) const
{
    // Copies: a call may change the list, or destroy the control that holds it.
    const std::vector<Binding> stored = m_stored;
    const std::vector<Listener> listeners = m_listeners;
    for (const Binding& binding : stored)
        if (Object* target = binding.target.get())
            CallByName(*target, binding.method, binding.passReported ? reported : binding.argument);
    for (const Listener& listener : listeners)
        if (const Object* owner = listener.owner.get())
            try
            {
                listener.call(reported);
            }
            catch (...)
            {
                ReportHandlerError(owner);
            }
}

void BindingList::AddListener(Object* owner, std::function<void(const Argument&)> function)
{
    // No method has an empty key, so RemoveListener never finds this one; it goes with its owner
    // or with RemoveAllListeners.
    Listen(owner, std::move(function), {});
}

void BindingList::RemoveAllListeners()
{
    m_listeners.clear();
}

void BindingList::Listen(Object* owner, std::function<void(const Argument&)> call, std::string key)
{
    // Adding is the moment when listeners of dead owners are dropped; until then Raise passes over
    // them.
    std::erase_if(m_listeners, [](const Listener& listener) { return !listener.owner; });
    m_listeners.push_back({owner, std::move(call), std::move(key)});
}

void BindingList::RemoveByKey(const Object* owner, const std::string& key)
{
    // From the back, so the latest equal listener goes, and only that one: added twice and removed
    // once, it still runs once.
    for (size_t i = m_listeners.size(); i-- > 0;)
        if (m_listeners[i].owner == owner && m_listeners[i].key == key)
        {
            m_listeners.erase(m_listeners.begin() + static_cast<std::ptrdiff_t>(i));
            return;
        }
}

} // namespace engine
