#pragma once

#include "base/OrderedMap.h"
#include "core/storage/KeyValue.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Brenzo::Core::Storage
{

/// The keys of the store, each with its holder. Finding one costs the same however many there are; a walk goes through
/// them in ascending order. A holder that leaves is detached from the store.
class KeyValueStorageCollection
{
    // A key's text belongs to its holder.
    using Holders = base::OrderedMap<std::string_view, std::shared_ptr<KeyValue>, base::TextHash>;
    using Order = std::vector<const Holders::Entry*>;

public:
    class Iterator
    {
    public:
        explicit Iterator(Order::const_iterator place) : m_place(place) {}
        const Holders::Entry& operator*() const { return **m_place; }
        Iterator& operator++()
        {
            ++m_place;
            return *this;
        }
        bool operator==(const Iterator&) const = default;

    private:
        Order::const_iterator m_place;
    };

    KeyValueStorageCollection() = default;
    ~KeyValueStorageCollection() { Clear(); }
    KeyValueStorageCollection(const KeyValueStorageCollection&) = delete;
    KeyValueStorageCollection& operator=(const KeyValueStorageCollection&) = delete;

    size_t Count() const { return m_holders.size(); }
    // Valid until the collection changes.
    Iterator begin() const { return Iterator(InOrder().begin()); }
    Iterator end() const { return Iterator(InOrder().end()); }
    bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
    /// None where the key is missing. Valid until the collection changes.
    const std::shared_ptr<KeyValue>* Find(std::string_view key) const { return m_holders.Find(key); }

    /// Takes the place of the holder that the key had before.
    void Set(const std::shared_ptr<KeyValue>& holder);
    bool Remove(std::string_view key);
    void Clear();

private:
    const Order& InOrder() const;

    Holders m_holders;
    mutable Order m_order; // empty while it is not known
};

} // namespace Brenzo::Core::Storage
