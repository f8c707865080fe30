#pragma once

#include "utils/collections/Pair.h"

#include <algorithm>
#include <vector>

/// The values that a setting can have, in the order in which a button steps through them, and what they are called.
template <typename Key, typename Value = const char*>
using SettingOptions = std::vector<Pair<Key, Value>>;

/// An empty one for a key that is not listed.
template <typename Key, typename Value>
Value GetOptionValByKey(const SettingOptions<Key, Value>& options, Key key)
{
    const auto found = std::ranges::find(options, key, &Pair<Key, Value>::First);
    return found != options.end() ? found->Second : Value();
}

/// An empty one for a value that is not listed.
template <typename Key, typename Value>
Key GetOptionKeyByVal(const SettingOptions<Key, Value>& options, const Value& value)
{
    const auto found = std::ranges::find(options, value, &Pair<Key, Value>::Second);
    return found != options.end() ? found->First : Key();
}

/// From the last to the first; from one that is not listed to an empty one.
template <typename Key, typename Value>
Key IncrementOption(const SettingOptions<Key, Value>& options, Key key)
{
    const auto found = std::ranges::find(options, key, &Pair<Key, Value>::First);
    if (found == options.end())
        return Key();
    return found + 1 != options.end() ? (found + 1)->First : options.front().First;
}
