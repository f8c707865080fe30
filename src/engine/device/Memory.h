#pragma once

#include <cstdint>

namespace engine
{

/// What the game has taken of the device's memory, in bytes.
struct MemoryUse
{
    int64_t allocated = 0; // in use
    int64_t reserved = 0;  // held by the game, used or not
    int64_t small = 0;     // in use by all but large blocks, such as pictures and models

    static MemoryUse Now();
};

} // namespace engine
