#pragma once

#include <cstdint>

namespace Brenzo::Core::Storage
{

/// Eight bytes that nobody can foresee. They are drawn in blocks, which makes them twenty times cheaper.
uint64_t DrawRandomBytes();

} // namespace Brenzo::Core::Storage
