/*
 * Converts a stored scalar into the kind a caller asks for. ConvertTo() visits the variant with a
 * Conversion, where the stored kind picks the overload and the wanted kind picks the branch inside
 * it. Numbers are checked against the range of their target and raise an OverflowError outside it,
 * pairs without a meaning raise an InvalidCastError, and texts are parsed. Equals() and
 * GetTypeCode() go by the stored kind and convert nothing.
 */
#include "core/storage/Value.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Parse.h"
#include "base/Text.h"

#include <cmath>
#include <limits>
#include <utility>

namespace Brenzo::Core::Storage
{

using base::DateTime;
using base::Decimal;
using base::FormatError;
using base::InvalidCastError;
using base::OverflowError;

namespace
{

[[noreturn]] void FailOutOfRange()
{
    throw OverflowError("The stored number is outside the range of the kind asked for.");
}

// bool and char16_t are integral to C++, but not numbers here.
template <typename T>
concept Number = std::integral<T> && !OneOf<T, bool, char16_t>;

template <Number T>
T Narrow(std::integral auto number)
{
    // Compares by true value whatever the signs: 300 does not fit a uint8_t, nor -1 a uint32_t.
    if (!std::in_range<T>(number))
        FailOutOfRange();
    return static_cast<T>(number);
}

/// The nearest whole number, halves to the even neighbour.
template <Number T>
T Round(double number)
{
    // In the default rounding mode 2.5 gives 2 and 3.5 gives 4. Rounding comes before the range
    // check, since it can carry a number over the edge.
    const double rounded = std::nearbyint(number);
    // The largest 64-bit numbers are no doubles, but one more than them is a power of two.
    const double end = std::ldexp(1.0, std::numeric_limits<T>::digits);
    // An int8_t has 7 digits, so the range runs from -128 up to, but without, 128: 127.4 becomes
    // 127 and fits, 127.5 becomes 128 and fails.
    const double begin = std::is_signed_v<T> ? -end : 0.0;
    // Written as a negation so that NaN, for which both comparisons are false, fails too. The cast
    // below is undefined for a number out of range.
    if (!(rounded >= begin && rounded < end))
        FailOutOfRange();
    return static_cast<T>(rounded);
}

template <Number T>
T Round(const Decimal& number)
{
    const Decimal rounded = number.Round();
    // Splits by sign because neither 64-bit type covers both ends: int64_t lacks the upper half of
    // uint64_t, which in turn has no negatives.
    return rounded.IsNegative() ? Narrow<T>(rounded.ToInt64()) : Narrow<T>(rounded.ToUInt64());
}

char16_t ParseCharacter(std::string_view text)
{
    // Counts UTF-16 units, so a character that needs a surrogate pair is refused, just as an empty
    // text is.
    const std::u16string units = base::ToUtf16(text);
    if (units.size() != 1)
        throw FormatError("Not exactly one character: " + std::string(text));
    return units[0];
}

/// Turns any stored scalar into a T; one overload for each kind that has a conversion of its own.
template <typename T>
struct Conversion
{
    // Nothing stored reads as the default of the wanted kind, such as 0, false or an empty text,
    // and is no error.
    T operator()(std::monostate) const { return T(); }
    T operator()(const Value::MissingText&) const { return T(); }

    T operator()(bool scalar) const
    {
        if constexpr (OneOf<T, char16_t, DateTime>)
            return Refuse();
        else if constexpr (std::same_as<T, std::string>)
            return scalar ? "True" : "False";
        else
            return T(scalar ? 1 : 0);
    }

    T operator()(char16_t scalar) const
    {
        // A character gives its code, not the digit it shows: '7' becomes 55. The cast is needed
        // because std::in_range takes no character types.
        if constexpr (Number<T>)
            return Narrow<T>(static_cast<uint16_t>(scalar));
        else if constexpr (std::same_as<T, char16_t>)
            return scalar;
        else if constexpr (std::same_as<T, std::string>)
            return base::ToUtf8(std::u16string_view(&scalar, 1));
        else
            return Refuse();
    }

    template <Number From>
    T operator()(From scalar) const
    {
        // A char16_t is no Number here, so it has a branch of its own that checks the range as a
        // uint16_t. A stored int8_t of 65 becomes the text "65", since std::to_string takes it as
        // an int.
        if constexpr (Number<T>)
            return Narrow<T>(scalar);
        else if constexpr (std::same_as<T, char16_t>)
            return static_cast<char16_t>(Narrow<uint16_t>(scalar));
        else if constexpr (std::same_as<T, bool>)
            return scalar != 0;
        else if constexpr (std::same_as<T, Decimal>)
            return Decimal(static_cast<std::conditional_t<std::is_signed_v<From>, int64_t, uint64_t>>(scalar));
        else if constexpr (std::same_as<T, std::string>)
            return std::to_string(scalar);
        else if constexpr (std::floating_point<T>)
            return static_cast<T>(scalar);
        else
            return Refuse();
    }

    template <std::floating_point From>
    T operator()(From scalar) const
    {
        // NaN and the infinities fail here as out of range, whereas as a bool they are true, being
        // unequal to 0.
        if constexpr (Number<T>)
            return Round<T>(scalar);
        else if constexpr (std::same_as<T, bool>)
            return scalar != 0;
        else if constexpr (std::same_as<T, std::string>)
            return base::ToText(scalar);
        else if constexpr (std::floating_point<T> || std::same_as<T, Decimal>)
            return static_cast<T>(scalar);
        else
            return Refuse();
    }

    T operator()(const Decimal& scalar) const
    {
        if constexpr (Number<T>)
            return Round<T>(scalar);
        else if constexpr (std::same_as<T, bool>)
            return !(scalar == Decimal());
        else if constexpr (std::same_as<T, std::string>)
            return scalar.ToString();
        else if constexpr (std::same_as<T, Decimal>)
            return scalar;
        else if constexpr (std::floating_point<T>)
            return static_cast<T>(scalar.ToDouble());
        else
            return Refuse();
    }

    T operator()(DateTime scalar) const
    {
        if constexpr (std::same_as<T, DateTime>)
            return scalar;
        else if constexpr (std::same_as<T, std::string>)
            return scalar.ToString();
        else
            return Refuse();
    }

    T operator()(const std::string& scalar) const
    {
        // Decimal and DateTime bring their own parser; the other kinds share base::Parse.
        if constexpr (std::same_as<T, std::string>)
            return scalar;
        else if constexpr (std::same_as<T, char16_t>)
            return ParseCharacter(scalar);
        else if constexpr (OneOf<T, Decimal, DateTime>)
            return T::Parse(scalar);
        else
            return base::Parse<T>(scalar);
    }

    // Refuses at run time because std::visit needs an overload for every stored kind, even where
    // the pair has no meaning. The return type lets it stand in any branch.
    [[noreturn]] static T Refuse() { throw InvalidCastError("The stored kind cannot be read as the kind asked for."); }
};

} // namespace

Value::Value(const char* textOrNone)
{
    // A null pointer is remembered as a missing text. It reads as an empty text and has the type
    // code String, yet does not equal a stored empty text.
    if (textOrNone)
        m_scalar.emplace<std::string>(textOrNone);
    else
        m_scalar.emplace<MissingText>();
}

TypeCode Value::GetTypeCode() const
{
    using enum TypeCode;
    // In the order of Scalar.
    constexpr std::array<TypeCode, std::variant_size_v<Scalar>> codes = {
        Empty, Boolean, Char,   SByte,  Int16,   UInt16,   Int32,  UInt32,
        Int64, UInt64,  Single, Double, Decimal, DateTime, String, String};
    // The variant's index alone picks the code, so a kind added to Scalar or moved within it needs
    // the same change in this table.
    return codes[m_scalar.index()];
}

bool Value::Equals(const Value& other) const
{
    if (m_scalar == other.m_scalar)
        return true;
    const auto isNaN = [](const Value& value) {
        const float* single = value.ToType<float>();
        const double* number = value.ToType<double>();
        return (single && std::isnan(*single)) || (number && std::isnan(*number));
    };
    // NaN never equals itself, so two of them are matched here, but only within one kind: a float
    // NaN and a double NaN differ, as do an int32_t 1 and an int64_t 1.
    return m_scalar.index() == other.m_scalar.index() && isNaN(*this) && isNaN(other);
}

template <Readable T>
T Value::ConvertTo() const
{
    return std::visit(Conversion<T>(), m_scalar);
}

// The body of ConvertTo() is visible only in this file, so other files can link only to the kinds
// listed here.
template bool Value::ConvertTo<bool>() const;
template char16_t Value::ConvertTo<char16_t>() const;
template int8_t Value::ConvertTo<int8_t>() const;
template uint8_t Value::ConvertTo<uint8_t>() const;
template int16_t Value::ConvertTo<int16_t>() const;
template uint16_t Value::ConvertTo<uint16_t>() const;
template int32_t Value::ConvertTo<int32_t>() const;
template uint32_t Value::ConvertTo<uint32_t>() const;
template int64_t Value::ConvertTo<int64_t>() const;
template uint64_t Value::ConvertTo<uint64_t>() const;
template float Value::ConvertTo<float>() const;
template double Value::ConvertTo<double>() const;
template Decimal Value::ConvertTo<Decimal>() const;
template DateTime Value::ConvertTo<DateTime>() const;
template std::string Value::ConvertTo<std::string>() const;

} // namespace Brenzo::Core::Storage
