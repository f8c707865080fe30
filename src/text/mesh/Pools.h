#pragma once

#include "core/collections/ListPool.h"

/// Scratch objects for laying texts out, so that a warm game allocates nothing for it. The pools grow without bound.
namespace UI
{

template <typename T>
using ObjectPool = Brenzo::Core::Core2ObjectPool<T>;

template <typename T>
using ListPool = Brenzo::Core::ListPool<T>;

/// A stack is a list that is worked at its end.
template <typename T>
using StackPool = ListPool<T>;

} // namespace UI
