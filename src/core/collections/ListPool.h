#pragma once

#include "core/collections/Core2ObjectPool.h"

#include <vector>

namespace Brenzo::Core
{

/// Scratch lists that keep their memory, one pool for each element type.
template <typename T>
class ListPool
{
public:
    static std::vector<T>& Get() { return s_ListPool.Get(); }
    static void Release(std::vector<T>& toRelease) { s_ListPool.Release(toRelease); }

private:
    static inline Core2ObjectPool<std::vector<T>> s_ListPool{nullptr, [](std::vector<T>& list) { list.clear(); }};
};

/// Takes a list when it is first used and gives it back at the end of the block.
template <typename T>
class ListPoolScope
{
public:
    ListPoolScope() = default;
    ListPoolScope(const ListPoolScope&) = delete;
    ListPoolScope& operator=(const ListPoolScope&) = delete;
    ~ListPoolScope() { Dispose(); }

    std::vector<T>& List()
    {
        if (!m_list)
            m_list = &ListPool<T>::Get();
        return *m_list;
    }
    void Dispose()
    {
        if (m_list)
            ListPool<T>::Release(*m_list);
        m_list = nullptr;
    }

private:
    std::vector<T>* m_list = nullptr;
};

} // namespace Brenzo::Core
