/*
 * Replays journal records on the key-value store. FindHandler turns a record's name into a
 * function, and that function takes the key and arguments out of the Command and calls
 * KeyValueStorage, or the list or dictionary held there. Some handlers move values out of the
 * arguments, so a Command is good for one run only.
 */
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

// Guards against a record with too few arguments: index 1 of a one-element vector raises an
// OutOfRangeError instead of reading past the end.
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
    // Without such a holder the action doesn't run, so a lacking argument goes unnoticed too.
    if (const auto holder = KeyValueStorage::TryGetKeyValue<Holder>(command.key))
        action(*holder);
}

} // namespace

void Command::Generic::RemoveCommand(Command& command)
{
    KeyValueStorage::Remove(command.key);
}

void Command::Generic::ClearCommand(Command&)
{
    KeyValueStorage::Clear();
}

void Command::Single::SetCommand(Command& command)
{
    KeyValueStorage::SetValue(command.key, std::move(Argument(command, 0)));
}

void Command::List::BulkSetCommand(Command& command)
{
    KeyValueStorage::SetList(command.key, std::move(command.arguments));
}

void Command::List::InsertCommand(Command& command)
{
    Change<ListValue>(command, [&](ListValue& list) { list.Insert(Argument(command, 0), Argument(command, 1)); });
}

void Command::List::RemoveCommand(Command& command)
{
    Change<ListValue>(command, [&](ListValue& list) { list.Remove(Argument(command, 0)); });
}

void Command::List::RemoveAtCommand(Command& command)
{
    Change<ListValue>(command, [&](ListValue& list) { list.RemoveAt(Argument(command, 0)); });
}

void Command::List::AddCommand(Command& command)
{
    Change<ListValue>(command, [&](ListValue& list) { list.Add(Argument(command, 0)); });
}

void Command::List::ClearCommand(Command& command)
{
    Change<ListValue>(command, [](ListValue& list) { list.Clear(); });
}

void Command::Dictionary::BulkSetCommand(Command& command)
{
    std::vector<std::pair<std::string, Value>> entries;
    // Keys lie at even indexes, each value right behind its key. With three arguments, i = 2 asks
    // for index 3, and Argument throws before SetDictionary is reached.
    for (size_t i = 0; i < command.arguments.size(); i += 2)
        entries.emplace_back(command.arguments[i].ToString(), std::move(Argument(command, i + 1)));
    KeyValueStorage::SetDictionary(command.key, entries);
}

void Command::Dictionary::AddCommand(Command& command)
{
    Change<DictionaryValue>(command, [&](DictionaryValue& dictionary) {
        // Set and not Add, since DictionaryValue records a replaced value under this same command;
        // its Add would throw where the key has another value already.
        dictionary.Set(Argument(command, 0).ToString(), Argument(command, 1));
    });
}

void Command::Dictionary::RemoveCommand(Command& command)
{
    Change<DictionaryValue>(command,
                            [&](DictionaryValue& dictionary) { dictionary.Remove(Argument(command, 0).ToString()); });
}

void Command::Dictionary::ClearCommand(Command& command)
{
    Change<DictionaryValue>(command, [](DictionaryValue& dictionary) { dictionary.Clear(); });
}

Command::Handler Command::FindHandler(std::string_view name)
{
    static constexpr std::pair<std::string_view, Handler> Handlers[] = {
        {Single::Set, Single::SetCommand},
        {List::BulkSet, List::BulkSetCommand},
        {List::Insert, List::InsertCommand},
        {List::Remove, List::RemoveCommand},
        {List::RemoveAt, List::RemoveAtCommand},
        {List::Add, List::AddCommand},
        {List::Clear, List::ClearCommand},
        {Dictionary::BulkSet, Dictionary::BulkSetCommand},
        {Dictionary::Add, Dictionary::AddCommand},
        {Dictionary::Remove, Dictionary::RemoveCommand},
        {Dictionary::Clear, Dictionary::ClearCommand},
        {Generic::Remove, Generic::RemoveCommand},
        {Generic::Clear, Generic::ClearCommand},
    };
    // Names are compared whole, one after the other. An unknown one falls through to null, which
    // the caller has to check for before the call.
    for (const auto& [handled, handler] : Handlers)
        if (handled == name)
            return handler;
    return nullptr;
}

} // namespace Brenzo::Core::Storage
