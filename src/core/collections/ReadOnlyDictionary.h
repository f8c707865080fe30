#pragma once

namespace Brenzo::Core::Collections
{

/// A view of a map that somebody else owns and may change: it shows every change, and the compiler refuses ours.
template <typename Map>
using ReadOnlyDictionary = const Map&;

} // namespace Brenzo::Core::Collections
