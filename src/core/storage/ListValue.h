#pragma once

#include "core/storage/KeyValue.h"

#include <optional>
#include <vector>

namespace Brenzo::Core::Storage
{

/// A stored list. An index outside of it is an OutOfRangeError, and then nothing is written or changed.
class ListValue final : public KeyValue
{
public:
    ListValue(std::string key, KeyValueStorage* storageOrNone, std::vector<Value> values = {});

    size_t Count() const { return m_collection.size(); }
    const Value& operator[](size_t index) const;
    auto begin() const { return m_collection.begin(); }
    auto end() const { return m_collection.end(); }
    bool Contains(const Value& value) const { return IndexOf(value).has_value(); }
    std::optional<size_t> IndexOf(const Value& value) const;

    void Add(Value value);
    void Insert(int32_t index, Value value);
    /// Inserts: the value that was there moves up.
    void Set(int32_t index, Value value) { Insert(index, std::move(value)); }
    /// Takes out the first equal value, and tells whether there was one.
    bool Remove(const Value& value);
    void RemoveAt(int32_t index);
    void Clear();

    using KeyValue::Remove;
    void WriteTo(Journal& journal) const override;

private:
    std::vector<CommandArgument> Content() const;

    std::vector<Value> m_collection;
};

} // namespace Brenzo::Core::Storage
