#pragma once

#include "base/DateTime.h"
#include "base/Decimal.h"

#include <array>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

namespace Brenzo::Core::Storage
{

/// The kind of a stored scalar. The numbers are written into the save file.
enum class TypeCode : int32_t
{
    Empty = 0,
    Object = 1, // 1 and 2 are never stored
    DBNull = 2,
    Boolean = 3,
    Char = 4,
    SByte = 5,
    Byte = 6, // never made; one met in a file is read as an Int16
    Int16 = 7,
    UInt16 = 8,
    Int32 = 9,
    UInt32 = 10,
    Int64 = 11,
    UInt64 = 12,
    Single = 13,
    Double = 14,
    Decimal = 15,
    DateTime = 16,
    String = 18,
};

template <typename T, typename... Ts>
concept OneOf = (std::same_as<T, Ts> || ...);

/// The kinds that a value can hold.
template <typename T>
concept Storable = OneOf<T, bool, char16_t, int8_t, int16_t, uint16_t, int32_t, uint32_t, int64_t, uint64_t, float,
                         double, base::Decimal, base::DateTime, std::string>;

/// The kinds that a value can be read as.
template <typename T>
concept Readable = Storable<T> || std::same_as<T, uint8_t>;

/// One scalar of the save, with its kind: an entry of the store, an element of its lists and dictionaries, a setting of
/// the player's profile. Plain scalars turn into values and back by themselves:
///
///     Value coins = 250;
///     int32_t count = coins;
///     std::string text = coins;
///
/// Read as another kind than it was made from, the scalar is converted. A pair of kinds without a sensible conversion
/// is an InvalidCastError, a number outside the range an OverflowError, a text that does not parse a FormatError.
class Value
{
public:
    /// A text that was given as none. It reads as an empty one, but unlike that one also as 0 and false.
    struct MissingText
    {
        std::string empty;
        bool operator==(const MissingText&) const = default;
    };
    using Scalar = std::variant<std::monostate, bool, char16_t, int8_t, int16_t, uint16_t, int32_t, uint32_t, int64_t,
                                uint64_t, float, double, base::Decimal, base::DateTime, std::string, MissingText>;

    /// The bytes that a scalar of each kind takes in the save file, by type code. Texts are stored by their length.
    static constexpr std::array<int32_t, 18> Sizes = {0, 0, 0, 1, 2, 1, 1, 2, 2, 4, 4, 8, 8, 4, 8, 16, 8, -1};

    Value() = default;
    template <Storable T>
    Value(T scalar) : m_scalar(std::move(scalar))
    {}
    Value(std::string_view text) : m_scalar(std::in_place_type<std::string>, text) {}
    Value(const char* textOrNone);

    TypeCode GetTypeCode() const;
    const Scalar& Data() const { return m_scalar; }

    /// The scalar itself when the value is of that very kind, else none.
    template <Storable T>
    const T* ToType() const
    {
        if constexpr (std::same_as<T, std::string>)
            if (const auto* missing = std::get_if<MissingText>(&m_scalar))
                return &missing->empty;
        return std::get_if<T>(&m_scalar);
    }

    template <Readable T>
    operator T() const
    {
        if constexpr (Storable<T>)
            if (const T* scalar = std::get_if<T>(&m_scalar))
                return *scalar;
        return ConvertTo<T>();
    }

    bool ToBoolean() const { return *this; }
    uint8_t ToByte() const { return *this; }
    char16_t ToChar() const { return *this; }
    base::DateTime ToDateTime() const { return *this; }
    base::Decimal ToDecimal() const { return *this; }
    double ToDouble() const { return *this; }
    int16_t ToInt16() const { return *this; }
    int32_t ToInt32() const { return *this; }
    int64_t ToInt64() const { return *this; }
    int8_t ToSByte() const { return *this; }
    float ToSingle() const { return *this; }
    std::string ToString() const { return *this; }
    uint16_t ToUInt16() const { return *this; }
    uint32_t ToUInt32() const { return *this; }
    uint64_t ToUInt64() const { return *this; }

    /// Values of different kinds are never equal: 5 as an Int32 is not 5 as an Int64. NaN equals NaN.
    bool Equals(const Value& other) const;
    friend bool operator==(const Value& a, const Value& b) { return a.Equals(b); }
    template <Storable T>
    friend bool operator==(const Value& a, const T& b)
    {
        return a.Equals(b);
    }

private:
    template <Readable T>
    T ConvertTo() const;

    Scalar m_scalar;
};

} // namespace Brenzo::Core::Storage
