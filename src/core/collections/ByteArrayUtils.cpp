#include "core/collections/ByteArrayUtils.h"

#include "base/Errors.h"

#include <algorithm>
#include <cstring>

namespace Brenzo::Core
{

namespace
{

constexpr int64_t SmallestGrownArray = 256;

void RequireSize(int32_t newSize)
{
    if (newSize < 0)
        throw base::OutOfRangeError("Specified argument was out of the range of valid values. (newSize)");
}

} // namespace

void ByteArrayUtils::EnsureCapacity(ByteArray& array, int32_t offset, int32_t length)
{
    const int64_t needed = int64_t(offset) + length;
    const int64_t present = static_cast<int64_t>(array.size());
    if (needed <= present)
        return;
    if (present == LargestArray || needed > LargestArray)
        throw base::InvalidOperationError(
            "byte[] size reached maximum size of array(0x7FFFFFC7), can not write to single byte[].");

    int64_t size = needed;
    if (!array.IsNone())
        size = needed < SmallestGrownArray ? SmallestGrownArray : std::max(needed, 2 * present);
    array.Resize(static_cast<size_t>(std::min<int64_t>(size, LargestArray)));
}

void ByteArrayUtils::FastResize(ByteArray& array, int32_t newSize)
{
    RequireSize(newSize);
    array.Resize(static_cast<size_t>(newSize));
}

ByteArray ByteArrayUtils::FastCloneWithResize(const ByteArray& array, int32_t newSize)
{
    RequireSize(newSize);
    if (!array.IsNone() && static_cast<size_t>(newSize) > array.size())
        throw base::ArgumentError("length < newSize");
    ByteArray clone(static_cast<size_t>(newSize));
    if (!array.IsNone())
        std::memcpy(clone.data(), array.data(), clone.size());
    return clone;
}

bool ByteArrayUtils::Equals(const ByteArray& first, int32_t firstOffset, int32_t firstCount, const ByteArray& second)
{
    return Equals(first, firstOffset, firstCount, second, 0, static_cast<int32_t>(second.size()));
}

bool ByteArrayUtils::Equals(const ByteArray& first, int32_t firstOffset, int32_t firstCount, const ByteArray& second,
                            int32_t secondOffset, int32_t secondCount)
{
    return !first.IsNone() && !second.IsNone() && firstCount == secondCount &&
           (firstCount == 0 ||
            std::memcmp(first.data() + firstOffset, second.data() + secondOffset, size_t(firstCount)) == 0);
}

} // namespace Brenzo::Core
