#pragma once

#include "core/storage/KeyValue.h"

#include <array>
#include <map>
#include <memory>
#include <string_view>

namespace Brenzo::Core::Storage
{

/// The keys of the store in ascending order, each with its holder. A holder that leaves is detached from the store.
class KeyValueStorageCollection
{
public:
    KeyValueStorageCollection() { m_recent.fill(m_holders.end()); }
    ~KeyValueStorageCollection() { Clear(); }
    KeyValueStorageCollection(const KeyValueStorageCollection&) = delete;
    KeyValueStorageCollection& operator=(const KeyValueStorageCollection&) = delete;

    size_t Count() const { return m_holders.size(); }
    auto begin() const { return m_holders.begin(); }
    auto end() const { return m_holders.end(); }
    bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
    /// None where the key is missing. Valid until the collection changes.
    const std::shared_ptr<KeyValue>* Find(std::string_view key) const;

    /// Takes the place of the holder that the key had before.
    void Set(const std::shared_ptr<KeyValue>& holder);
    bool Remove(std::string_view key);
    void Clear();

private:
    using Holders = std::map<std::string_view, std::shared_ptr<KeyValue>>; // a key's text belongs to its holder

    Holders::iterator& RecentPlaceOf(std::string_view key) const;

    mutable Holders m_holders;
    /// The game asks for the same keys again and again, and a glance here is much cheaper than the way down the tree.
    mutable std::array<Holders::iterator, 16384> m_recent;
};

} // namespace Brenzo::Core::Storage
