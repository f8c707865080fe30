#pragma once

#include "core/collections/ByteArray.h"

#include <cstdint>

namespace Brenzo::Core
{

/// Grows, copies and compares byte arrays.
class ByteArrayUtils
{
public:
    static constexpr int32_t LargestArray = 0x7FFFFFC7;

    /// Makes room for `length` more bytes at `offset`: at least 256 in all, then by doubling. An array that is as large
    /// as one can be is an InvalidOperationError.
    static void EnsureCapacity(ByteArray& array, int32_t offset, int32_t length);

    /// A negative size is an OutOfRangeError.
    static void FastResize(ByteArray& array, int32_t newSize);

    /// The first bytes of the array; more than it has is an ArgumentError, a negative size an OutOfRangeError.
    static ByteArray FastCloneWithResize(const ByteArray& array, int32_t newSize);

    static bool Equals(const ByteArray& first, int32_t firstOffset, int32_t firstCount, const ByteArray& second);
    static bool Equals(const ByteArray& first, int32_t firstOffset, int32_t firstCount, const ByteArray& second,
                       int32_t secondOffset, int32_t secondCount);
};

} // namespace Brenzo::Core
