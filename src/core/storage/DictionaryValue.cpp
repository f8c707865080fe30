/*
 * Keeps a dictionary's entries in memory and records changes as the commands that the
 * Command::Dictionary handlers replay. A new dictionary is recorded whole and later changes one by
 * one; WriteTo puts the whole content into a given journal.
 */
#include "core/storage/DictionaryValue.h"

#include "base/Errors.h"
#include "core/storage/Command.h"

namespace Brenzo::Core::Storage
{

DictionaryValue::DictionaryValue(std::string key, KeyValueStorage* storageOrNone, const Entries& entries)
    : KeyValue(std::move(key), storageOrNone)
{
    for (const auto& [entryKey, value] : entries)
        m_collection.Add(entryKey, value);
    Record(Command::Dictionary::BulkSet, Content());
}

void DictionaryValue::WriteTo(Journal& journal) const
{
    journal.AddCommand(Command::Dictionary::BulkSet, Key(), Content());
}

std::vector<CommandArgument> DictionaryValue::Content() const
{
    // Keys and values by turns, as the bulk handler reads them: two entries give four arguments.
    std::vector<CommandArgument> arguments;
    for (const auto& [entryKey, value] : m_collection)
    {
        arguments.emplace_back(entryKey);
        arguments.emplace_back(value);
    }
    return arguments;
}

bool DictionaryValue::Contains(std::string_view entryKey, const Value& value) const
{
    const Value* present = Get(entryKey);
    return present && present->Equals(value);
}

void DictionaryValue::Set(const std::string& entryKey, Value value)
{
    // A value that is there already isn't recorded again. Recording has to come before the move
    // below, which may leave the value empty.
    if (!Contains(entryKey, value))
        Record(Command::Dictionary::Add, {std::string_view(entryKey), value});
    m_collection.Set(entryKey, std::move(value));
}

void DictionaryValue::Add(const std::string& entryKey, Value value)
{
    // The same value again is accepted and changes nothing; only a different one is an error.
    if (!ContainsKey(entryKey))
        Set(entryKey, std::move(value));
    else if (!Contains(entryKey, value))
        throw base::DuplicateKeyError("The stored dictionary has another value under " + entryKey + " already.");
}

bool DictionaryValue::Remove(std::string_view entryKey)
{
    // An absent key returns before Record, so the journal doesn't grow by a command without
    // effect.
    if (!ContainsKey(entryKey))
        return false;
    Record(Command::Dictionary::Remove, {entryKey});
    return m_collection.Remove(entryKey);
}

bool DictionaryValue::Remove(std::string_view entryKey, const Value& value)
{
    return Contains(entryKey, value) && Remove(entryKey);
}

void DictionaryValue::Clear()
{
    Record(Command::Dictionary::Clear);
    m_collection.Clear();
}

} // namespace Brenzo::Core::Storage
