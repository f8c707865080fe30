/*
 * Hands out numbers from a block that each thread has for itself, so no lock is needed.
 */
#include "core/storage/RandomBytes.h"

#include "base/Errors.h"

#include <array>
#include <openssl/rand.h>

namespace Brenzo::Core::Storage
{

uint64_t DrawRandomBytes()
{
    thread_local std::array<uint64_t, 512> block;
    thread_local size_t next = block.size();
    if (next == block.size())
    {
        if (RAND_bytes(reinterpret_cast<unsigned char*>(block.data()), sizeof(block)) != 1)
            throw base::InvalidOperationError("The system gives no secure random bytes.");
        // Reached only after a successful draw, so a failed one is tried again at the next call.
        next = 0;
    }
    return block[next++];
}

} // namespace Brenzo::Core::Storage
