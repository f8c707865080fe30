/*
 * Checks how a value of one kind reads as another, which error a refused conversion throws, and
 * when two values are equal. The casts and assignments go through the conversion operators of
 * Value, and the kind that was stored decides whether rounding, parsing or a refusal follows. No
 * store or file is involved.
 */
#include "core/storage/Value.h"

#include "base/Errors.h"

#include <cmath>
#include <gtest/gtest.h>

namespace Brenzo::Core::Storage
{

TEST(Value, ReadsAsOtherKinds)
{
    const Value seven = 7;
    EXPECT_EQ(float(seven), 7.0f);
    EXPECT_TRUE(bool(seven));
    EXPECT_EQ(seven.ToString(), "7");
    // Halves go to the even neighbour: 2.5 becomes 2, 3.5 becomes 4 and -2.5 becomes -2.
    EXPECT_EQ(int32_t(Value(2.5)), 2);
    EXPECT_EQ(int32_t(Value(3.5)), 4);
    EXPECT_EQ(int32_t(Value(-2.5)), -2);
    EXPECT_EQ(int64_t(Value(base::Decimal::Parse("-3.5"))), -4);
    // Goes by way of Decimal because a double cannot hold this number; it would round up to 2^64,
    // which is out of range.
    EXPECT_EQ(uint64_t(Value(base::Decimal::Parse("18446744073709551615"))), UINT64_MAX);
    EXPECT_EQ(uint8_t(Value(int64_t{255})), 255);
    EXPECT_EQ(int64_t(Value(static_cast<double>(INT64_MIN))), INT64_MIN);
    EXPECT_EQ(int32_t(Value(" 12 ")), 12);
    EXPECT_EQ(int64_t(Value("-9223372036854775808")), INT64_MIN);
    EXPECT_EQ(double(Value("1,234.5")), 1234.5);
    EXPECT_EQ(float(Value("-.25e1")), -2.5f);
    EXPECT_TRUE(bool(Value("true")));
    // NaN is not zero, and so it counts as true.
    EXPECT_TRUE(bool(Value(std::nan(""))));
    EXPECT_EQ(char16_t(Value("é")), u'é');
    EXPECT_EQ(Value(u'é').ToString(), "é");
    EXPECT_EQ(Value(true).ToString(), "True");

    // A null text reads as zero, like no value at all, but keeps its kind, as the last check
    // shows. The empty text is different: as a number or a bool it is a format error.
    for (const Value& nothing : {Value(), Value(static_cast<const char*>(nullptr))})
    {
        EXPECT_EQ(int32_t(nothing), 0);
        EXPECT_FALSE(bool(nothing));
        EXPECT_EQ(nothing.ToString(), "");
        EXPECT_EQ(nothing.ToDateTime().Ticks(), 0);
    }
    EXPECT_EQ(Value(static_cast<const char*>(nullptr)).GetTypeCode(), TypeCode::String);
}

TEST(Value, RefusesWhatCannotBeConverted)
{
    // The first two arguments only carry types: the error that is expected, and the target whose
    // assignment selects the conversion operator.
    const auto expect = [](auto error, auto kind, const std::vector<Value>& values) {
        for (const Value& value : values)
            EXPECT_THROW(kind = value, decltype(error)) << value.ToString();
    };
    // The range counts after rounding: 2147483647.5 goes to the even 2147483648, one more than an
    // int32 holds.
    expect(base::OverflowError(""), int32_t(),
           {3e10, std::nan(""), 2147483647.5, int64_t{1} << 31, "2147483648", base::Decimal::Parse("2147483647.5")});
    expect(base::OverflowError(""), uint32_t(), {-1, -1.0, "-1", base::Decimal(-1)});
    expect(base::OverflowError(""), uint64_t(), {std::ldexp(1.0, 64), base::Decimal::Parse("18446744073709551615.5")});
    expect(base::OverflowError(""), int64_t(), {std::ldexp(1.0, 63), "9223372036854775808"});
    expect(base::OverflowError(""), char16_t(), {-1, 65536});
    // A text is not rounded as a number would be: 2.5 reads as 2, but "12.5" is refused for an
    // int32.
    expect(base::FormatError(""), int32_t(), {"12.5", "abc", "", "- 1", "+-1", "1 2"});
    expect(base::FormatError(""), double(), {"abc", "", ".", "1e", "inf", "0x10", "--1"});
    expect(base::FormatError(""), bool(), {"1", ""});
    // The last text is one character to a reader but two UTF-16 units, so it does not fit one
    // char16_t.
    expect(base::FormatError(""), char16_t(), {"ab", "", "😀"});
    expect(base::InvalidCastError(""), int64_t(), {base::DateTime(5)});
    expect(base::InvalidCastError(""), base::DateTime(), {5, 5.0, true, u'a'});
    expect(base::InvalidCastError(""), char16_t(), {5.0, true});
    expect(base::InvalidCastError(""), double(), {u'a'});
}

TEST(Value, EqualsOnlyItsOwnKind)
{
    EXPECT_EQ(Value(5), Value(5));
    EXPECT_EQ(Value(5), 5);
    EXPECT_NE(Value(5), Value(int64_t{5}));
    EXPECT_NE(Value(5), Value(5.0f));
    EXPECT_EQ(Value(std::nan("")), Value(std::nan("")));
    EXPECT_NE(Value(std::nan("")), Value(1.0));
    // Decimals compare by amount, whatever their number of decimal places, and dates by their
    // ticks without regard to the kind of time.
    EXPECT_EQ(Value(base::Decimal::Parse("1.0")), Value(base::Decimal::Parse("1.00")));
    EXPECT_EQ(Value(base::DateTime(5, base::DateTimeKind::Utc)), Value(base::DateTime(5)));

    EXPECT_EQ(Value(uint16_t{1}).GetTypeCode(), TypeCode::UInt16);
    EXPECT_EQ(*Value(5).ToType<int32_t>(), 5);
    EXPECT_EQ(Value(5).ToType<std::string>(), nullptr);
}

} // namespace Brenzo::Core::Storage
