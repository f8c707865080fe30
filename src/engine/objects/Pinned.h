#pragma once

#include "engine/objects/Object.h"

#include <memory>

namespace engine
{

/// Keeps an object's memory for another thread, which gives it back in what it posts: only the main thread may free it.
template <typename T>
std::shared_ptr<const T> Pinned(const T& object)
{
    object.Pin();
    return {&object, [](const T* pinned) { pinned->Unpin(); }};
}

} // namespace engine
