#include "core/storage/Value.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Text.h"

#include <charconv>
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
    if (!std::in_range<T>(number))
        FailOutOfRange();
    return static_cast<T>(number);
}

/// The nearest whole number, halves to the even neighbour.
template <Number T>
T Round(double number)
{
    const double rounded = std::nearbyint(number);
    // The largest 64-bit numbers are no doubles, but one more than them is a power of two.
    const double end = std::ldexp(1.0, std::numeric_limits<T>::digits);
    const double begin = std::is_signed_v<T> ? -end : 0.0;
    if (!(rounded >= begin && rounded < end))
        FailOutOfRange();
    return static_cast<T>(rounded);
}

template <Number T>
T Round(const Decimal& number)
{
    const Decimal magnitude = number.IsNegative() ? -number : number;
    uint64_t whole = magnitude.ToUInt64();
    const Decimal fraction = magnitude - Decimal(whole);
    const Decimal half(5, 0, 0, false, 1);
    if (fraction > half || (fraction == half && whole % 2 == 1))
        if (++whole == 0)
            FailOutOfRange();
    if (!number.IsNegative() || whole == 0)
        return Narrow<T>(whole);
    if (whole > uint64_t{1} << 63)
        FailOutOfRange();
    return Narrow<T>(static_cast<int64_t>(0 - whole));
}

bool TakeSign(std::string_view& text)
{
    const bool isNegative = text.starts_with('-');
    if (isNegative || text.starts_with('+'))
        text.remove_prefix(1);
    return isNegative;
}

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

template <Number T>
T ParseWhole(std::string_view text)
{
    std::string_view digits = base::Trim(text);
    const bool isNegative = TakeSign(digits);
    uint64_t magnitude = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), magnitude);
    if (error == std::errc::invalid_argument || end != digits.data() + digits.size())
        throw FormatError("Not a whole number: " + std::string(text));
    if (error == std::errc::result_out_of_range || (isNegative && magnitude > uint64_t{1} << 63))
        FailOutOfRange();
    return isNegative && magnitude != 0 ? Narrow<T>(static_cast<int64_t>(0 - magnitude)) : Narrow<T>(magnitude);
}

template <std::floating_point T>
T ParseFloating(std::string_view text)
{
    const std::string_view trimmed = base::Trim(text);
    for (const auto& [name, value] : {std::pair("NaN", std::numeric_limits<T>::quiet_NaN()),
                                      std::pair("Infinity", std::numeric_limits<T>::infinity()),
                                      std::pair("-Infinity", -std::numeric_limits<T>::infinity())})
        if (trimmed == name)
            return value;

    std::string_view unsignedText = trimmed;
    const bool isNegative = TakeSign(unsignedText);
    std::string digits;
    const size_t point = unsignedText.find_first_of(".eE");
    for (size_t i = 0; i < unsignedText.size(); ++i)
        if (unsignedText[i] != ',' || i == 0 || i > point) // a comma may part groups of whole digits
            digits += unsignedText[i];

    T number = 0;
    const bool beginsAsNumber = !digits.empty() && (IsDigit(digits[0]) || digits[0] == '.');
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (!beginsAsNumber || error == std::errc::invalid_argument || end != digits.data() + digits.size())
        throw FormatError("Not a number: " + std::string(text));
    if (error == std::errc::result_out_of_range)
        FailOutOfRange();
    return isNegative ? -number : number;
}

bool ParseBoolean(std::string_view text)
{
    const std::string_view word = base::Trim(text);
    if (base::EqualsIgnoreCase(word, "True"))
        return true;
    if (base::EqualsIgnoreCase(word, "False"))
        return false;
    throw FormatError("Neither True nor False: " + std::string(text));
}

char16_t ParseCharacter(std::string_view text)
{
    const std::u16string units = base::ToUtf16(text);
    if (units.size() != 1)
        throw FormatError("Not exactly one character: " + std::string(text));
    return units[0];
}

/// Turns any stored scalar into a T; one overload for each kind that has a conversion of its own.
template <typename T>
struct Conversion
{
    T operator()(std::monostate) const { return T(); }
    T operator()(Value::MissingText) const { return T(); }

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
        if constexpr (Number<T>)
            return ParseWhole<T>(scalar);
        else if constexpr (std::floating_point<T>)
            return ParseFloating<T>(scalar);
        else if constexpr (std::same_as<T, bool>)
            return ParseBoolean(scalar);
        else if constexpr (std::same_as<T, char16_t>)
            return ParseCharacter(scalar);
        else if constexpr (std::same_as<T, std::string>)
            return scalar;
        else
            return T::Parse(scalar);
    }

    [[noreturn]] static T Refuse() { throw InvalidCastError("The stored kind cannot be read as the kind asked for."); }
};

} // namespace

Value::Value(const char* textOrNone)
{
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
    return m_scalar.index() == other.m_scalar.index() && isNaN(*this) && isNaN(other);
}

template <Readable T>
T Value::ConvertTo() const
{
    return std::visit(Conversion<T>(), m_scalar);
}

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
