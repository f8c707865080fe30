#pragma once

#include "core/storage/Value.h"

#include <string>
#include <string_view>
#include <vector>

namespace Brenzo::Core::Storage
{

/// One record of the journal as it is read: what was done to which key of the store.
struct Command
{
    using Handler = void (*)(Command& command);

    std::string name;
    std::string key; // empty where the command is about the whole store
    std::vector<Value> arguments;

    /// What does the command again on the store; none for a name that this version of the game doesn't know.
    static Handler FindHandler(std::string_view name);

    // Each kind of command: its name, which is written into the save file, with its arguments, and what does it again.
    struct Generic
    {
        static constexpr std::string_view Remove = "REM";
        static constexpr std::string_view Clear = "CLR";
        static void RemoveCommand(Command& command);
        static void ClearCommand(Command& command);
    };
    struct Single
    {
        static constexpr std::string_view Set = "SSET"; // value
        static void SetCommand(Command& command);
    };
    struct List
    {
        static constexpr std::string_view BulkSet = "LBLK";  // every element
        static constexpr std::string_view Insert = "LINS";   // index, element
        static constexpr std::string_view Remove = "LREM";   // element
        static constexpr std::string_view RemoveAt = "LRAT"; // index
        static constexpr std::string_view Add = "LADD";      // element
        static constexpr std::string_view Clear = "LCLR";
        static void BulkSetCommand(Command& command);
        static void InsertCommand(Command& command);
        static void RemoveCommand(Command& command);
        static void RemoveAtCommand(Command& command);
        static void AddCommand(Command& command);
        static void ClearCommand(Command& command);
    };
    struct Dictionary
    {
        static constexpr std::string_view BulkSet = "DBLK"; // entry key and value by turns
        static constexpr std::string_view Add = "DADD";     // entry key, value
        static constexpr std::string_view Remove = "DREM";  // entry key
        static constexpr std::string_view Clear = "DCLR";
        static void BulkSetCommand(Command& command);
        static void AddCommand(Command& command);
        static void RemoveCommand(Command& command);
        static void ClearCommand(Command& command);
    };
};

} // namespace Brenzo::Core::Storage
