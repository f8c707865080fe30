#pragma once

#include "core/log/Log.h"
#include "core/log/LogID.h"

#include <functional>
#include <memory>
#include <vector>

namespace Brenzo::Core
{

/// Keeps released objects and hands out the latest one first; makes a new one only when none is left. The pool owns all
/// of them for as long as it lives.
template <typename T>
class Core2ObjectPool
{
public:
    using Action = std::function<void(T&)>;

    explicit Core2ObjectPool(Action actionOnGet = nullptr, Action actionOnRelease = nullptr)
        : m_ActionOnGet(std::move(actionOnGet)), m_ActionOnRelease(std::move(actionOnRelease))
    {}

    T& Get()
    {
        if (m_Stack.empty())
            m_Stack.push_back(m_all.emplace_back(std::make_unique<T>()).get());
        T& element = *m_Stack.back();
        m_Stack.pop_back();
        if (m_ActionOnGet)
            m_ActionOnGet(element);
        return element;
    }
    void Release(T& element)
    {
        if (!m_Stack.empty() && m_Stack.back() == &element)
            return Logging::Log::Error(LogID::CORE(),
                                       "Internal error. Trying to destroy object that is already released to pool.");
        if (m_ActionOnRelease)
            m_ActionOnRelease(element);
        m_Stack.push_back(&element);
    }

    int32_t countAll() const { return static_cast<int32_t>(m_all.size()); }
    int32_t countInactive() const { return static_cast<int32_t>(m_Stack.size()); }
    int32_t countActive() const { return countAll() - countInactive(); }

private:
    std::vector<std::unique_ptr<T>> m_all;
    std::vector<T*> m_Stack;
    Action m_ActionOnGet;
    Action m_ActionOnRelease;
};

} // namespace Brenzo::Core
