/*
 * Adds up glibc's heap counters: large blocks mapped on their own count as both allocated and
 * reserved, but not as small.
 */
#include "engine/device/Memory.h"

#include <malloc.h>

namespace engine
{

MemoryUse MemoryUse::Now()
{
    const struct mallinfo2 heap = mallinfo2();
    return {.allocated = static_cast<int64_t>(heap.uordblks + heap.hblkhd),
            .reserved = static_cast<int64_t>(heap.arena + heap.hblkhd),
            .small = static_cast<int64_t>(heap.uordblks)};
}

} // namespace engine
