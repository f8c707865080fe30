/*
 * Checks the pool of string builders, which Push fills and Pop empties, the scopes that borrow
 * from it, and the formatting of texts and numbers. Builders are recognised by their capacity, as
 * their content is gone when they come back.
 */
#include "base/Errors.h"
#include "core/text/StringUtils.h"

#include <gtest/gtest.h>

TEST(StringUtils, BuildersComeBackEmptyWithTheirMemory)
{
    std::string builder = StringUtils::Pop();
    builder.assign(5000, 'x');
    StringUtils::Push(std::move(builder));
    builder = StringUtils::Pop();
    EXPECT_TRUE(builder.empty());
    EXPECT_GE(builder.capacity(), 5000u);
    // The large builder is still out, so the pool has to hand over a different one.
    EXPECT_LT(StringUtils::Pop().capacity(), 5000u);
    StringUtils::Push(std::move(builder));
}

TEST(StringUtils, ScopesBorrowOnceAndNest)
{
    std::string large;
    large.reserve(7000);
    StringUtils::Push(std::move(large));
    {
        // A scope borrows when its builder is first asked for. This one asks for none, which
        // leaves the large builder to the next scope.
        SharedStringBuilderScope unused;
        SharedStringBuilderScope outer;
        outer.Builder() += "outer";
        SharedStringBuilderScope inner;
        EXPECT_EQ(inner.ToString(), "");
        inner.Builder() += "inner";
        EXPECT_EQ(outer.ToString(), "outer");
        EXPECT_GE(outer.Builder().capacity(), 7000u);
        outer.Dispose();
        // A second Dispose must not put the builder into the pool again, or two later borrowers
        // would write into the same one.
        outer.Dispose();
        EXPECT_GE(StringUtils::Pop().capacity(), 7000u);
    }
}

TEST(StringUtils, Formats)
{
    EXPECT_EQ(StringUtils::Format("WeaponLevel_{0,2:00}", 7), "WeaponLevel_07");
    EXPECT_THROW(StringUtils::Format("}", 1), base::FormatError);
    EXPECT_EQ(StringUtils::FormatThousandSeperator(int64_t(1234567)), "1,234,567");
    EXPECT_EQ(StringUtils::FormatThousandSeperator(-1000), "-1,000");
    EXPECT_EQ(StringUtils::FormatThousandSeperator(999.5f), "1,000");
    EXPECT_EQ(StringUtils::FormatThousandSeperator(0), "0");
}
