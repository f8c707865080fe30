/*
 * Holds one value under a key; the constructor and Set() record it before storing it, and
 * WriteTo() writes the same command from what is held.
 */
#pragma once

#include "core/storage/Command.h"
#include "core/storage/KeyValue.h"

#include <utility>

namespace Brenzo::Core::Storage
{

class SingleValue final : public KeyValue
{
public:
    SingleValue(std::string key, KeyValueStorage* storageOrNone, Value value) : KeyValue(std::move(key), storageOrNone)
    {
        Set(std::move(value));
    }

    const Value& Get() const { return m_value; }
    void Set(Value value)
    {
        // Comes before the move, which may leave the argument without its content.
        Record(Command::Single::Set, {value});
        m_value = std::move(value);
    }

    void WriteTo(Journal& journal) const override
    {
        const CommandArgument value(m_value);
        journal.AddCommand(Command::Single::Set, Key(), {&value, 1});
    }

private:
    Value m_value;
};

} // namespace Brenzo::Core::Storage
