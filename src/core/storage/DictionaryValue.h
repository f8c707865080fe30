#pragma once

#include "base/OrderedMap.h"
#include "core/storage/KeyValue.h"

#include <optional>
#include <utility>
#include <vector>

namespace Brenzo::Core::Storage
{

/// A stored dictionary from texts to values.
class DictionaryValue final : public KeyValue
{
public:
    using Entries = std::vector<std::pair<std::string, Value>>;

    /// An entry key that occurs twice is a DuplicateKeyError, and then nothing is written.
    DictionaryValue(std::string key, KeyValueStorage* storageOrNone, const Entries& entries = {});

    size_t Count() const { return m_collection.size(); }
    auto begin() const { return m_collection.begin(); }
    auto end() const { return m_collection.end(); }
    bool ContainsKey(std::string_view entryKey) const { return m_collection.Contains(entryKey); }
    /// None where there is no such entry.
    const Value* Get(std::string_view entryKey) const { return m_collection.Find(entryKey); }
    const Value* operator[](std::string_view entryKey) const { return Get(entryKey); }
    /// None where there is no such entry, or its value is of another kind.
    template <Storable T>
    std::optional<T> TryGetValue(std::string_view entryKey) const
    {
        const Value* value = Get(entryKey);
        const T* scalar = value ? value->ToType<T>() : nullptr;
        return scalar ? std::optional<T>(*scalar) : std::nullopt;
    }
    bool Contains(std::string_view entryKey, const Value& value) const;

    /// Nothing is written when the entry has an equal value already.
    void Set(const std::string& entryKey, Value value);
    /// An entry that has another value is a DuplicateKeyError.
    void Add(const std::string& entryKey, Value value);
    bool Remove(std::string_view entryKey);
    /// Leaves an entry that has another value.
    bool Remove(std::string_view entryKey, const Value& value);
    void Clear();

    using KeyValue::Remove;
    void WriteTo(Journal& journal) const override;

private:
    std::vector<CommandArgument> Content() const;

    base::OrderedMap<std::string, Value> m_collection;
};

} // namespace Brenzo::Core::Storage
