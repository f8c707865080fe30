#pragma once

#include "base/OrderedMap.h"

namespace Brenzo::Core::Collections
{

/// A view of a map that somebody else owns and may change: it shows every change, and the compiler refuses ours.
template <typename Key, typename Value>
using ReadOnlyDictionary = const base::OrderedMap<Key, Value>&;

} // namespace Brenzo::Core::Collections
