#pragma once

#include "base/Errors.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <iterator>
#include <utility>
#include <vector>

namespace Brenzo::Core::Collections
{

/// A map for data assets with a handful of entries: two lists side by side, searched from the front. Content may name a
/// key twice; the first one counts.
template <typename K, typename V>
class SerializableDictionary
{
    ENGINE_RECORD(SerializableDictionary)

public:
    /// Reads the live lists: entries added during a walk are visited.
    class Enumerator
    {
    public:
        using difference_type = std::ptrdiff_t;
        using value_type = std::pair<const K&, const V&>;

        explicit Enumerator(const SerializableDictionary& dictionary) : m_dictionary(&dictionary) {}
        value_type operator*() const { return m_dictionary->At(m_index); }
        Enumerator& operator++()
        {
            ++m_index;
            return *this;
        }
        void operator++(int) { ++m_index; }
        bool operator==(std::default_sentinel_t) const { return m_index >= m_dictionary->Count(); }

    private:
        int32_t m_index = 0;
        const SerializableDictionary* m_dictionary;
    };

    Enumerator begin() const { return Enumerator(*this); }
    std::default_sentinel_t end() const { return {}; }

    int32_t Count() const { return static_cast<int32_t>(m_keys.size()); }
    const std::vector<K>& Keys() const { return m_keys; }
    const std::vector<V>& Values() const { return m_values; }
    /// By position; outside the lists it is an OutOfRangeError.
    std::pair<const K&, const V&> At(int32_t index) const
    {
        if (index < 0 || index >= Count())
            throw base::OutOfRangeError("Index was out of range. (index)");
        return {m_keys[index], m_values[index]};
    }

    /// A missing key is a KeyNotFoundError.
    const V& operator[](const K& key) const
    {
        const size_t index = IndexOf(key);
        if (index == m_keys.size())
            throw base::KeyNotFoundError("The given key was not present in the dictionary.");
        return m_values[index];
    }
    bool ContainsKey(const K& key) const { return IndexOf(key) < m_keys.size(); }
    bool Contains(const K& key, const V& value) const
    {
        const size_t index = IndexOf(key);
        return index < m_keys.size() && m_values[index] == value;
    }
    /// A missing key gives the default value.
    bool TryGetValue(const K& key, V& value) const
    {
        const size_t index = IndexOf(key);
        value = index < m_keys.size() ? m_values[index] : V();
        return index < m_keys.size();
    }

    /// Replaces the value of a key that is there already.
    void Add(const K& key, V value)
    {
        const size_t index = IndexOf(key);
        if (index < m_keys.size())
        {
            m_values[index] = std::move(value);
            return;
        }
        m_keys.push_back(key);
        m_values.push_back(std::move(value));
    }
    bool Remove(const K& key)
    {
        const size_t index = IndexOf(key);
        if (index == m_keys.size())
            return false;
        m_keys.erase(m_keys.begin() + static_cast<std::ptrdiff_t>(index));
        m_values.erase(m_values.begin() + static_cast<std::ptrdiff_t>(index));
        return true;
    }
    /// Only while the key still has this value.
    bool Remove(const K& key, const V& value) { return Contains(key, value) && Remove(key); }
    void Clear()
    {
        m_keys.clear();
        m_values.clear();
    }

    /// Content could give lists of different lengths.
    void OnAfterLoad()
    {
        const size_t count = std::min(m_keys.size(), m_values.size());
        m_keys.resize(count);
        m_values.resize(count);
    }

private:
    size_t IndexOf(const K& key) const { return std::ranges::find(m_keys, key) - m_keys.begin(); }

    std::vector<K> m_keys;
    std::vector<V> m_values;
};

template <typename K, typename V>
void SerializableDictionary<K, V>::Describe(engine::TypeBuilder<SerializableDictionary>& type)
{
    type.Field("m_keys", &SerializableDictionary::m_keys).Field("m_values", &SerializableDictionary::m_values);
}

} // namespace Brenzo::Core::Collections
