#pragma once

#include "engine/types/Argument.h"

#include <functional>
#include <string>
#include <vector>

namespace engine
{

/// Calls a named method on one object or component. False, with nothing done, when it has none of that name.
bool CallByName(Object& target, std::string_view method, const Argument& argument = {});

/// A stored call: target, method, and at most one argument, which is constant or what the control reports.
struct Binding
{
    Ref<Object> target;
    std::string method;
    Argument argument;
    bool passReported = false; // hand over the reported value in place of `argument`
};

/// The calls that a button, a trigger or a clip event makes: the stored ones in order, then listeners added by code.
/// Dead targets are skipped.
class BindingList
{
public:
    void Raise(const Argument& reported = {}) const;

    const std::vector<Binding>& Stored() const { return m_stored; }
    void Append(Binding binding) { m_stored.push_back(std::move(binding)); }
    void SetStored(std::vector<Binding> stored) { m_stored = std::move(stored); }

    template <typename Owner, typename Class>
    void AddListener(Owner* owner, void (Class::*method)())
    {
        Listen(owner, [owner, method](const Argument&) { (owner->*method)(); }, KeyOf(method));
    }
    template <typename Owner, typename Class, typename Value>
    void AddListener(Owner* owner, void (Class::*method)(Value))
    {
        Listen(
            owner,
            [owner, method](const Argument& reported) { (owner->*method)(reported.As<std::remove_cvref_t<Value>>()); },
            KeyOf(method));
    }
    void AddListener(Object* owner, std::function<void(const Argument&)> function);
    template <typename Owner, typename Pointer>
    void RemoveListener(Owner* owner, Pointer method)
    {
        RemoveByKey(owner, KeyOf(method));
    }
    void RemoveAllListeners();

private:
    struct Listener
    {
        Ref<Object> owner;
        std::function<void(const Argument&)> call;
        std::string key; // the method's bytes, to find it again
    };
    template <typename Pointer>
    static std::string KeyOf(Pointer method)
    {
        return std::string(reinterpret_cast<const char*>(&method), sizeof(method));
    }
    void Listen(Object* owner, std::function<void(const Argument&)> call, std::string key);
    void RemoveByKey(const Object* owner, const std::string& key);

    std::vector<Binding> m_stored;
    std::vector<Listener> m_listeners;
};

} // namespace engine
