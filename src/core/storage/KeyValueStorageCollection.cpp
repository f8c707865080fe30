#include "core/storage/KeyValueStorageCollection.h"

#include <algorithm>

namespace Brenzo::Core::Storage
{

void KeyValueStorageCollection::Set(const std::shared_ptr<KeyValue>& holder)
{
    Remove(holder->Key());
    m_order.clear();
    m_holders.Add(std::string_view(holder->Key()), holder);
}

bool KeyValueStorageCollection::Remove(std::string_view key)
{
    const std::shared_ptr<KeyValue>* found = Find(key);
    if (!found)
        return false;
    const std::shared_ptr<KeyValue> holder = *found; // its text may be the key
    holder->Detach();
    m_order.clear();
    return m_holders.Remove(key);
}

void KeyValueStorageCollection::Clear()
{
    for (const auto& [key, holder] : m_holders)
        holder->Detach();
    m_order.clear();
    m_holders.Clear();
}

const KeyValueStorageCollection::Order& KeyValueStorageCollection::InOrder() const
{
    if (!m_order.empty())
        return m_order;
    Order present;
    present.reserve(m_holders.size());
    for (const Holders::Entry& entry : m_holders)
        present.push_back(&entry);

    // A journal begins with the keys of the last compaction, in order; only what came later has to be sorted in.
    const auto isBefore = [](const Holders::Entry* a, const Holders::Entry* b) { return a->first < b->first; };
    const auto later = std::is_sorted_until(present.begin(), present.end(), isBefore);
    std::sort(later, present.end(), isBefore);
    m_order.resize(present.size());
    std::merge(present.begin(), later, later, present.end(), m_order.begin(), isBefore);
    return m_order;
}

} // namespace Brenzo::Core::Storage
