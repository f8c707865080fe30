/*
 * Checks growing, resizing, cloning and comparing of byte arrays, mostly at the edges: exact fits,
 * overflow, negative sizes and empty input. The arrays are made from text, so the content can be
 * compared as letters.
 */
#include "base/Errors.h"
#include "core/collections/ByteArrayUtils.h"

#include <gtest/gtest.h>

#include <cstring>
#include <string_view>

using namespace Brenzo::Core;

namespace
{

ByteArray Bytes(std::string_view text)
{
    ByteArray array(text.size());
    std::memcpy(array.data(), text.data(), text.size());
    return array;
}

} // namespace

TEST(ByteArrayUtils, GrowsByDoublingAndKeepsTheContent)
{
    // 8 + 2 fits into 10, so nothing grows. 8 + 5 does not, and the least new size is 256. From
    // 300, a need of 301 doubles to 600, while a need of 1000 is beyond the double and is taken as
    // it is.
    struct
    {
        size_t size;
        int32_t offset, length;
        size_t expected;
    } const cases[] = {
        {10, 8, 2, 10}, {10, 8, 5, 256}, {300, 300, 1, 600}, {300, 300, 700, 1000}, {0, 0, 3, 256},
    };
    for (const auto& test : cases)
    {
        ByteArray array = Bytes(std::string(test.size, 'x'));
        ByteArrayUtils::EnsureCapacity(array, test.offset, test.length);
        EXPECT_EQ(array.size(), test.expected);
        EXPECT_EQ(std::string(reinterpret_cast<char*>(array.data()), test.size), std::string(test.size, 'x'));
    }
    ByteArray none;
    ByteArrayUtils::EnsureCapacity(none, 2, 3);
    // A default-constructed array gets exactly offset plus length, 2 + 3, and not the 256 of the
    // last case above.
    EXPECT_EQ(none.size(), 5u);
    // The sum would overflow 32 bits, which must throw and not wrap to a negative size.
    EXPECT_THROW(ByteArrayUtils::EnsureCapacity(none, INT32_MAX, 1), base::InvalidOperationError);
}

TEST(ByteArrayUtils, ResizesAndClones)
{
    ByteArray array = Bytes("abcdef");
    ByteArrayUtils::FastResize(array, 3);
    EXPECT_TRUE(ByteArrayUtils::Equals(array, 0, 3, Bytes("abc")));
    EXPECT_TRUE(ByteArrayUtils::Equals(ByteArrayUtils::FastCloneWithResize(array, 2), 0, 2, Bytes("ab")));
    EXPECT_EQ(ByteArrayUtils::FastCloneWithResize(ByteArray(), 7).size(), 7u);
    // The array now holds 3 bytes; a clone may be shorter but not longer.
    EXPECT_THROW(ByteArrayUtils::FastCloneWithResize(array, 4), base::ArgumentError);
    EXPECT_THROW(ByteArrayUtils::FastResize(array, -1), base::OutOfRangeError);
}

TEST(ByteArrayUtils, ComparesRanges)
{
    const ByteArray text = Bytes("a false word");
    EXPECT_TRUE(ByteArrayUtils::Equals(text, 2, 5, Bytes("false")));
    EXPECT_FALSE(ByteArrayUtils::Equals(text, 2, 5, Bytes("true")));
    // Same length as "false" and different in the last byte alone, so the whole range has to be
    // compared.
    EXPECT_FALSE(ByteArrayUtils::Equals(text, 2, 5, Bytes("falsy")));
    EXPECT_TRUE(ByteArrayUtils::Equals(text, 8, 4, Bytes("words"), 0, 4));
    EXPECT_TRUE(ByteArrayUtils::Equals(text, 0, 0, Bytes("x"), 0, 0));
    EXPECT_FALSE(ByteArrayUtils::Equals(text, 0, 0, ByteArray()));
}
