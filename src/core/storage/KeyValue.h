#pragma once

#include "core/storage/Journal.h"

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

namespace Brenzo::Core::Storage
{

class KeyValueStorage;

/// What the store keeps under a key: a single value, a list or a dictionary. It can be changed in place, and writes
/// each change into the journal before making it. Once its key was removed or given to another, it is a plain object
/// whose changes nobody saves.
class KeyValue
{
public:
    virtual ~KeyValue() = default;
    KeyValue(const KeyValue&) = delete;
    KeyValue& operator=(const KeyValue&) = delete;

    const std::string& Key() const { return m_key; }
    /// Takes the key out of the store.
    void Remove();

    /// Writes the whole content as one command.
    virtual void WriteTo(Journal& journal) const = 0;

protected:
    KeyValue(std::string key, KeyValueStorage* storageOrNone);

    void Record(std::string_view command, std::span<const CommandArgument> arguments) const;
    void Record(std::string_view command, std::initializer_list<CommandArgument> arguments = {}) const
    {
        Record(command, std::span(arguments.begin(), arguments.size()));
    }

private:
    friend class KeyValueStorageCollection;
    void Detach() { m_storage = nullptr; }

    const std::string m_key;
    KeyValueStorage* m_storage; // none once detached
};

} // namespace Brenzo::Core::Storage
