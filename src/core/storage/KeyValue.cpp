/*
 * Passes a holder's removal and its commands on to the store under the holder's own key, and does
 * nothing once the holder is detached.
 */
#include "core/storage/KeyValue.h"

#include "core/storage/KeyValueStorage.h"

#include <utility>

namespace Brenzo::Core::Storage
{

KeyValue::KeyValue(std::string key, KeyValueStorage* storageOrNone) : m_key(std::move(key)), m_storage(storageOrNone) {}

void KeyValue::Remove()
{
    if (m_storage)
        m_storage->RemoveKey(m_key);
}

void KeyValue::Record(std::string_view command, std::span<const CommandArgument> arguments) const
{
    if (m_storage)
        m_storage->Record(command, m_key, arguments);
}

} // namespace Brenzo::Core::Storage
