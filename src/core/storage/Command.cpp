#include "core/storage/Command.h"

#include "base/Errors.h"
#include "core/storage/DictionaryValue.h"
#include "core/storage/KeyValueStorage.h"
#include "core/storage/ListValue.h"

#include <utility>

namespace Brenzo::Core::Storage
{

namespace
{

Value& Argument(Command& command, size_t index)
{
    if (index >= command.arguments.size())
        throw base::OutOfRangeError("A stored " + command.name + " lacks an argument.");
    return command.arguments[index];
}

/// Does something to the list or dictionary under the command's key, if there is one.
template <typename Holder, typename Action>
void Change(const Command& command, Action action)
{
    if (const auto holder = KeyValueStorage::TryGetKeyValue<Holder>(command.key))
        action(*holder);
}

void Remove(Command& command)
{
    KeyValueStorage::Remove(command.key);
}

void Clear(Command&)
{
    KeyValueStorage::Clear();
}

void SetSingle(Command& command)
{
    KeyValueStorage::SetValue(command.key, std::move(Argument(command, 0)));
}

void SetList(Command& command)
{
    KeyValueStorage::SetList(command.key, std::move(command.arguments));
}

void InsertIntoList(Command& command)
{
    Change<ListValue>(command, [&](ListValue& list) { list.Insert(Argument(command, 0), Argument(command, 1)); });
}

void RemoveFromList(Command& command)
{
    Change<ListValue>(command, [&](ListValue& list) { list.Remove(Argument(command, 0)); });
}

void RemoveFromListAt(Command& command)
{
    Change<ListValue>(command, [&](ListValue& list) { list.RemoveAt(Argument(command, 0)); });
}

void AddToList(Command& command)
{
    Change<ListValue>(command, [&](ListValue& list) { list.Add(Argument(command, 0)); });
}

void ClearList(Command& command)
{
    Change<ListValue>(command, [](ListValue& list) { list.Clear(); });
}

void SetDictionary(Command& command)
{
    std::vector<std::pair<std::string, Value>> entries;
    for (size_t i = 0; i < command.arguments.size(); i += 2)
        entries.emplace_back(command.arguments[i].ToString(), std::move(Argument(command, i + 1)));
    KeyValueStorage::SetDictionary(command.key, entries);
}

void SetInDictionary(Command& command)
{
    Change<DictionaryValue>(command, [&](DictionaryValue& dictionary) {
        dictionary.Set(Argument(command, 0).ToString(), Argument(command, 1));
    });
}

void RemoveFromDictionary(Command& command)
{
    Change<DictionaryValue>(command,
                            [&](DictionaryValue& dictionary) { dictionary.Remove(Argument(command, 0).ToString()); });
}

void ClearDictionary(Command& command)
{
    Change<DictionaryValue>(command, [](DictionaryValue& dictionary) { dictionary.Clear(); });
}

constexpr std::pair<std::string_view, Command::Handler> Handlers[] = {
    {Command::Single::Set, SetSingle},
    {Command::List::BulkSet, SetList},
    {Command::List::Insert, InsertIntoList},
    {Command::List::Remove, RemoveFromList},
    {Command::List::RemoveAt, RemoveFromListAt},
    {Command::List::Add, AddToList},
    {Command::List::Clear, ClearList},
    {Command::Dictionary::BulkSet, SetDictionary},
    {Command::Dictionary::Add, SetInDictionary},
    {Command::Dictionary::Remove, RemoveFromDictionary},
    {Command::Dictionary::Clear, ClearDictionary},
    {Command::Generic::Remove, Remove},
    {Command::Generic::Clear, Clear},
};

} // namespace

Command::Handler Command::FindHandler(std::string_view name)
{
    for (const auto& [handled, handler] : Handlers)
        if (handled == name)
            return handler;
    return nullptr;
}

} // namespace Brenzo::Core::Storage
