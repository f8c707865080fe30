/*
 * Keeps a list of values in memory and records each change as a command before making it. An index
 * is checked before either, so a bad one leaves both the journal and the list as they were. The
 * constructor and WriteTo() write the whole content as one command.
 */
#include "core/storage/ListValue.h"

#include "base/Errors.h"
#include "core/storage/Command.h"

#include <algorithm>
#include <utility>

namespace Brenzo::Core::Storage
{

namespace
{

void CheckIndex(std::integral auto index, size_t end)
{
    // Compares across signed and unsigned types by true value: -1 is below 0, not a huge index.
    if (std::cmp_less(index, 0) || std::cmp_greater_equal(index, end))
        throw base::OutOfRangeError("The index " + std::to_string(index) + " lies outside the stored list.");
}

} // namespace

ListValue::ListValue(std::string key, KeyValueStorage* storageOrNone, std::vector<Value> values)
    : KeyValue(std::move(key), storageOrNone), m_collection(std::move(values))
{
    Record(Command::List::BulkSet, Content());
}

void ListValue::WriteTo(Journal& journal) const
{
    journal.AddCommand(Command::List::BulkSet, Key(), Content());
}

std::vector<CommandArgument> ListValue::Content() const
{
    return {m_collection.begin(), m_collection.end()};
}

const Value& ListValue::operator[](size_t index) const
{
    CheckIndex(index, Count());
    return m_collection[index];
}

std::optional<size_t> ListValue::IndexOf(const Value& value) const
{
    const auto found = std::ranges::find(m_collection, value);
    if (found == m_collection.end())
        return std::nullopt;
    return found - m_collection.begin();
}

void ListValue::Add(Value value)
{
    Record(Command::List::Add, {value});
    m_collection.push_back(std::move(value));
}

void ListValue::Insert(int32_t index, Value value)
{
    // One past the end is allowed and appends: a list of three takes 0 to 3 here, but only 0 to 2
    // in RemoveAt().
    CheckIndex(index, Count() + 1);
    Record(Command::List::Insert, {Value(index), value});
    // Moves the value only now, as the command above still needed it.
    m_collection.insert(m_collection.begin() + index, std::move(value));
}

bool ListValue::Remove(const Value& value)
{
    // Recorded even if no equal value is found; the list then stays as it is.
    Record(Command::List::Remove, {value});
    const auto found = std::ranges::find(m_collection, value);
    if (found == m_collection.end())
        return false;
    m_collection.erase(found);
    return true;
}

void ListValue::RemoveAt(int32_t index)
{
    CheckIndex(index, Count());
    Record(Command::List::RemoveAt, {Value(index)});
    m_collection.erase(m_collection.begin() + index);
}

void ListValue::Clear()
{
    Record(Command::List::Clear);
    m_collection.clear();
}

} // namespace Brenzo::Core::Storage
