#include "core/storage/KeyValueStorageCollection.h"

#include <functional>
#include <utility>

namespace Brenzo::Core::Storage
{

const std::shared_ptr<KeyValue>* KeyValueStorageCollection::Find(std::string_view key) const
{
    Holders::iterator& recent = RecentPlaceOf(key);
    if (recent == m_holders.end() || recent->first != key)
    {
        // A compacted journal gives the keys in ascending order, and none of them is here yet.
        const bool isBeyondLast = m_holders.empty() || std::prev(m_holders.end())->first < key;
        const auto found = isBeyondLast ? m_holders.end() : m_holders.find(key);
        if (found == m_holders.end())
            return nullptr;
        recent = found;
    }
    return &recent->second;
}

void KeyValueStorageCollection::Set(const std::shared_ptr<KeyValue>& holder)
{
    Remove(holder->Key());
    m_holders.emplace_hint(m_holders.end(), holder->Key(), holder);
}

bool KeyValueStorageCollection::Remove(std::string_view key)
{
    const std::shared_ptr<KeyValue>* found = Find(key);
    if (!found)
        return false;
    const std::shared_ptr<KeyValue> holder = *found; // its text may be the key
    holder->Detach();
    m_holders.erase(std::exchange(RecentPlaceOf(key), m_holders.end()));
    return true;
}

void KeyValueStorageCollection::Clear()
{
    for (const auto& [key, holder] : m_holders)
        holder->Detach();
    m_holders.clear();
    m_recent.fill(m_holders.end());
}

KeyValueStorageCollection::Holders::iterator& KeyValueStorageCollection::RecentPlaceOf(std::string_view key) const
{
    return m_recent[std::hash<std::string_view>()(key) % m_recent.size()];
}

} // namespace Brenzo::Core::Storage
