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

    // The names are written into the save file.
    struct Generic
    {
        static constexpr std::string_view Remove = "REM";
        static constexpr std::string_view Clear = "CLR";
    };
    struct Single
    {
        static constexpr std::string_view Set = "SSET"; // value
    };
    struct List
    {
        static constexpr std::string_view BulkSet = "LBLK";  // every element
        static constexpr std::string_view Insert = "LINS";   // index, element
        static constexpr std::string_view Remove = "LREM";   // element
        static constexpr std::string_view RemoveAt = "LRAT"; // index
        static constexpr std::string_view Add = "LADD";      // element
        static constexpr std::string_view Clear = "LCLR";
    };
    struct Dictionary
    {
        static constexpr std::string_view BulkSet = "DBLK"; // entry key and value by turns
        static constexpr std::string_view Add = "DADD";     // entry key, value
        static constexpr std::string_view Remove = "DREM";  // entry key
        static constexpr std::string_view Clear = "DCLR";
    };
};

} // namespace Brenzo::Core::Storage
