/*
 * Holds components in two lists: m_entries, sorted and walked, and m_added, which waits until
 * Merge folds it in at the start of the next Run. Remove only empties an entry, so a walk by index
 * keeps its place and the order that FindIn's binary search needs stays whole.
 */
#include "engine/objects/UpdateList.h"

#include <algorithm>

namespace engine
{

void UpdateList::Add(Component& component, uint64_t order)
{
    // Orders must rise strictly for this to stay true; an equal or smaller one makes Remove search
    // m_added one by one and Merge sort it.
    m_addedInOrder = m_addedInOrder && (m_added.empty() || m_added.back().order < order);
    m_added.push_back({order, &component});
}

UpdateList::Entry* UpdateList::FindIn(std::vector<Entry>& entries, uint64_t order)
{
    const auto found =
        std::lower_bound(entries.begin(), entries.end(), order, [](const Entry& e, uint64_t o) { return e.order < o; });
    return found != entries.end() && found->order == order ? &*found : nullptr;
}

void UpdateList::Remove(uint64_t order)
{
    // An entry emptied earlier does not count as found, so a component removed and added again
    // under the same order is looked for in m_added.
    if (Entry* entry = FindIn(m_entries, order); entry && entry->component)
    {
        entry->component = nullptr;
        ++m_holes;
        return;
    }
    if (m_addedInOrder)
    {
        if (Entry* entry = FindIn(m_added, order))
            entry->component = nullptr;
    }
    else
        for (Entry& entry : m_added)
            if (entry.order == order)
                entry.component = nullptr;
}

void UpdateList::Clear()
{
    m_entries.clear();
    m_added.clear();
    m_addedInOrder = true;
    m_holes = 0;
}

void UpdateList::Merge()
{
    const auto removed = [](const Entry& entry) { return !entry.component; };
    if (m_holes)
        std::erase_if(m_entries, removed);
    m_holes = 0;
    if (m_added.empty())
        return;
    const auto byOrder = [](const Entry& a, const Entry& b) { return a.order < b.order; };
    std::erase_if(m_added, removed);
    if (!m_addedInOrder)
        std::sort(m_added.begin(), m_added.end(), byOrder);
    if (m_entries.empty() || byOrder(m_entries.back(), m_added.front()))
        m_entries.insert(m_entries.end(), m_added.begin(), m_added.end());
    else
    {
        // std::merge cannot write over its inputs, so the result is built aside and swapped in.
        std::vector<Entry> merged(m_entries.size() + m_added.size());
        std::merge(m_entries.begin(), m_entries.end(), m_added.begin(), m_added.end(), merged.begin(), byOrder);
        m_entries.swap(merged);
    }
    m_added.clear();
    m_addedInOrder = true;
}

} // namespace engine
