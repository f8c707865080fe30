#pragma once

#include "base/Errors.h"

#include <cstddef>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

namespace base
{

/// Finds text keys by any kind of text without making a string first.
struct TextHash
{
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

/// A map that remembers the order of insertion: a key set again keeps its place, and a key added after a removal takes
/// the place freed last. Saved and signed texts are written in this order.
template <typename Key, typename Value,
          typename Hash = std::conditional_t<std::is_same_v<Key, std::string>, TextHash, std::hash<Key>>>
class OrderedMap
{
public:
    using Entry = std::pair<const Key, Value>;

    template <bool Const>
    class Iterator
    {
    public:
        using Slots =
            std::conditional_t<Const, const std::vector<std::optional<Entry>>, std::vector<std::optional<Entry>>>;
        using value_type = Entry;
        using difference_type = std::ptrdiff_t;
        using reference = std::conditional_t<Const, const Entry&, Entry&>;
        using pointer = std::conditional_t<Const, const Entry*, Entry*>;
        using iterator_category = std::forward_iterator_tag;

        Iterator() = default;
        Iterator(Slots* slots, size_t index) : m_slots(slots), m_index(index) { SkipFree(); }
        reference operator*() const { return *(*m_slots)[m_index]; }
        pointer operator->() const { return &*(*m_slots)[m_index]; }
        Iterator& operator++()
        {
            ++m_index;
            SkipFree();
            return *this;
        }
        Iterator operator++(int)
        {
            Iterator before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Iterator& other) const { return m_index == other.m_index; }

    private:
        void SkipFree()
        {
            while (m_index < m_slots->size() && !(*m_slots)[m_index])
                ++m_index;
        }
        Slots* m_slots = nullptr;
        size_t m_index = 0;
    };
    using iterator = Iterator<false>;
    using const_iterator = Iterator<true>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries)
    {
        for (const Entry& entry : entries)
            Set(entry.first, entry.second);
    }
    OrderedMap(const OrderedMap&) = default;
    OrderedMap(OrderedMap&&) noexcept = default;
    OrderedMap& operator=(const OrderedMap& other)
    {
        OrderedMap copy(other);
        return *this = std::move(copy);
    }
    OrderedMap& operator=(OrderedMap&&) noexcept = default;

    size_t size() const { return m_places.size(); }
    bool empty() const { return m_places.empty(); }
    iterator begin() { return iterator(&m_slots, 0); }
    iterator end() { return iterator(&m_slots, m_slots.size()); }
    const_iterator begin() const { return const_iterator(&m_slots, 0); }
    const_iterator end() const { return const_iterator(&m_slots, m_slots.size()); }

    template <typename K>
    bool Contains(const K& key) const
    {
        return m_places.find(key) != m_places.end();
    }
    template <typename K>
    Value* Find(const K& key)
    {
        const auto found = m_places.find(key);
        return found == m_places.end() ? nullptr : &m_slots[found->second]->second;
    }
    template <typename K>
    const Value* Find(const K& key) const
    {
        return const_cast<OrderedMap*>(this)->Find(key);
    }
    /// A missing key is a KeyNotFoundError.
    template <typename K>
    Value& At(const K& key)
    {
        if (Value* value = Find(key))
            return *value;
        throw KeyNotFoundError("The given key was not present in the dictionary.");
    }
    template <typename K>
    const Value& At(const K& key) const
    {
        return const_cast<OrderedMap*>(this)->At(key);
    }

    /// The value under the key, made when missing.
    Value& operator[](const Key& key)
    {
        if (Value* value = Find(key))
            return *value;
        return Insert(key, Value());
    }
    void Set(const Key& key, Value value)
    {
        if (Value* present = Find(key))
            *present = std::move(value);
        else
            Insert(key, std::move(value));
    }
    /// A key that is there already is a DuplicateKeyError.
    void Add(const Key& key, Value value)
    {
        if (Contains(key))
            throw DuplicateKeyError("An item with the same key has already been added.");
        Insert(key, std::move(value));
    }
    template <typename K>
    bool Remove(const K& key)
    {
        const auto found = m_places.find(key);
        if (found == m_places.end())
            return false;
        m_slots[found->second].reset();
        m_free.push_back(found->second);
        m_places.erase(found);
        return true;
    }
    void Clear()
    {
        m_slots.clear();
        m_free.clear();
        m_places.clear();
    }
    void Reserve(size_t count)
    {
        m_slots.reserve(count);
        m_places.reserve(count);
    }

private:
    Value& Insert(const Key& key, Value&& value)
    {
        size_t place = m_slots.size();
        if (m_free.empty())
            m_slots.emplace_back();
        else
        {
            place = m_free.back();
            m_free.pop_back();
        }
        m_slots[place].emplace(key, std::move(value));
        m_places.emplace(key, place);
        return m_slots[place]->second;
    }

    std::vector<std::optional<Entry>> m_slots;
    std::vector<size_t> m_free; // the place freed last is taken first
    std::unordered_map<Key, size_t, Hash, std::equal_to<>> m_places;
};

} // namespace base
