/*
 * Translates numbers, texts and values to and from the bytes of a journal record. WriteValue hands
 * texts to WriteText and puts other kinds behind a marker, a length and a kind byte; DecodeValue
 * starts at that kind byte and gives a default Value for what it can't make sense of. Dates are
 * packed into 64 bits, with local ones turned into UTC and back. SignRecord ties a record's bytes
 * to its number.
 */
#include "core/storage/JournalFormat.h"

#include "core/storage/HashedBufferedStream.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <utility>

namespace Brenzo::Core::Storage
{

using base::DateTime;
using base::DateTimeKind;
using base::Decimal;
using base::TimeSpan;

static_assert(std::endian::native == std::endian::little, "Numbers are stored as they lie in memory.");

namespace
{

// The upper two bits hold the kind, the lower 62 the ticks. Ticks below zero wrap around within
// those 62 bits, so -1 is stored as the mask itself.
constexpr int DateKindShift = 62;
constexpr uint64_t DateTicksMask = (uint64_t{1} << DateKindShift) - 1;

/// A local time is stored as its UTC moment, so that it stays the same moment in another time zone.
uint64_t EncodeDate(DateTime date)
{
    const bool isLocal = date.Kind() == DateTimeKind::Local;
    const int64_t ticks = date.Ticks() - (isLocal ? date.UtcOffset().Ticks() : 0);
    return (static_cast<uint64_t>(ticks) & DateTicksMask) | static_cast<uint64_t>(date.Kind()) << DateKindShift;
}

/// In the first and the last hours of all time, the UTC moment of a local time can lie outside of it.
DateTime DecodeLocalDate(int64_t utcTicks)
{
    // Values in the last day below the limit are wrapped negatives: the mask minus 2^62 gives -1
    // again.
    if (utcTicks > static_cast<int64_t>(DateTicksMask) - TimeSpan::TicksPerDay)
        utcTicks -= static_cast<int64_t>(DateTicksMask) + 1; // it was below zero
    const DateTime nearest(std::clamp<int64_t>(utcTicks, 0, DateTime::MaxTicks), DateTimeKind::Utc);
    const DateTime local = nearest.ToLocalTime();
    if (nearest.Ticks() == utcTicks)
        return local;
    // The clamped moment lends its offset to the real one. Two hours east of UTC, 01:00 on the
    // first day is stored as minus one hour; the nearest moment is 0, its offset is two hours, and
    // the sum is 01:00 again.
    const int64_t ticks = utcTicks + (local - nearest).Ticks();
    return DateTime(std::clamp<int64_t>(ticks, 0, DateTime::MaxTicks), DateTimeKind::Local);
}

Value DecodeDate(uint64_t data)
{
    const auto ticks = static_cast<int64_t>(data & DateTicksMask);
    const uint64_t kind = data >> DateKindShift;
    if (kind >= static_cast<uint64_t>(DateTimeKind::Local))
        return DecodeLocalDate(ticks);
    return ticks <= DateTime::MaxTicks ? Value(DateTime(ticks, static_cast<DateTimeKind>(kind))) : Value();
}

// Copies because a scalar in a record may lie at an address that doesn't suit its type. The caller
// must have checked that enough bytes are there.
template <typename T>
T Take(std::span<const uint8_t> bytes)
{
    T scalar;
    std::memcpy(&scalar, bytes.data(), sizeof(T));
    return scalar;
}

/// Writes the bytes of a scalar; texts never come here.
struct ScalarWriter
{
    ByteBuffer& bytes;

    // Has its own overload, like the texts below, because the template would otherwise take it and
    // write bytes.
    void operator()(std::monostate) const {}
    void operator()(bool scalar) const { bytes.AddScalar(scalar); }
    void operator()(const Decimal& scalar) const { bytes.AddScalar(scalar.Bits()); }
    void operator()(DateTime scalar) const { bytes.AddScalar(EncodeDate(scalar)); }
    void operator()(const std::string&) const {}
    void operator()(const Value::MissingText&) const {}
    template <typename T>
    void operator()(T scalar) const
    {
        bytes.AddScalar(scalar);
    }
};

} // namespace

// Seven bits go into a byte, the lowest first, and the top bit says that more follow: 300 becomes
// AC 02. A negative number is treated as unsigned and takes five bytes.
int WriteCompressedInt32(ByteBuffer& bytes, int32_t value)
{
    auto rest = static_cast<uint32_t>(value);
    int count = 1;
    for (; rest >= 0x80; rest >>= 7, ++count)
        bytes.Add(static_cast<uint8_t>(rest | 0x80));
    bytes.Add(static_cast<uint8_t>(rest));
    return count;
}

// AC 02 gives 44 + (2 << 7) = 300. The result is 0 when the file ends too early or the fifth byte
// still announces another, so a caller can't tell these from a stored 0.
int32_t ReadCompressedInt32(HashedBufferedStream& stream)
{
    uint32_t value = 0;
    for (int shift = 0; shift < 35 && !stream.IsAtEnd(); shift += 7)
    {
        const uint8_t byte = stream.ReadByte();
        value |= static_cast<uint32_t>(byte & 0x7F) << shift;
        if (!(byte & 0x80))
            return static_cast<int32_t>(value);
    }
    return 0;
}

void WriteText(ByteBuffer& bytes, std::string_view text)
{
    bytes.Add(TextMarker);
    // Counts bytes, not characters.
    WriteCompressedInt32(bytes, static_cast<int32_t>(text.size()));
    bytes.Add(text);
}

void WriteValue(ByteBuffer& bytes, const Value& value)
{
    const TypeCode kind = value.GetTypeCode();
    if (kind == TypeCode::String)
        return WriteText(bytes, *value.ToType<std::string>());
    bytes.Add(ValueMarker);
    // The length includes the kind byte, so a scalar of four bytes says 5.
    WriteCompressedInt32(bytes, Value::Sizes[static_cast<size_t>(kind)] + 1);
    bytes.Add(static_cast<uint8_t>(kind));
    std::visit(ScalarWriter{bytes}, value.Data());
}

Value DecodeValue(std::span<const uint8_t> bytes)
{
    if (bytes.empty())
        return Value();
    const uint8_t code = bytes[0];
    const auto kind = static_cast<TypeCode>(code);
    bytes = bytes.subspan(1);
    if (kind == TypeCode::String)
        return Value(std::string(bytes.begin(), bytes.end()));
    // Keeps an unknown code from reaching behind the size table, and Take from reading behind the
    // bytes. Surplus bytes are ignored.
    if (code >= Value::Sizes.size() || std::cmp_less(bytes.size(), Value::Sizes[code]))
        return Value();

    switch (kind)
    {
    case TypeCode::Boolean:
        return bytes[0] != 0;
    case TypeCode::Char:
        return Take<char16_t>(bytes);
    case TypeCode::SByte:
        return Take<int8_t>(bytes);
    case TypeCode::Byte:
        // Widened to 16 bits, which hold the whole range from 0 to 255.
        return static_cast<int16_t>(bytes[0]);
    case TypeCode::Int16:
        return Take<int16_t>(bytes);
    case TypeCode::UInt16:
        return Take<uint16_t>(bytes);
    case TypeCode::Int32:
        return Take<int32_t>(bytes);
    case TypeCode::UInt32:
        return Take<uint32_t>(bytes);
    case TypeCode::Int64:
        return Take<int64_t>(bytes);
    case TypeCode::UInt64:
        return Take<uint64_t>(bytes);
    case TypeCode::Single:
        return Take<float>(bytes);
    case TypeCode::Double:
        return Take<double>(bytes);
    case TypeCode::Decimal:
        return Decimal::FromBits(Take<std::array<int32_t, 4>>(bytes));
    case TypeCode::DateTime:
        return DecodeDate(Take<uint64_t>(bytes));
    default:
        return Value();
    }
}

HmacSha1::Hash SignRecord(const HmacSha1& hmac, std::span<const uint8_t> recordToRandomBytes, int32_t number)
{
    // The number follows as four bytes, the lowest first: 1 adds 01 00 00 00.
    return hmac.Sign(recordToRandomBytes, std::bit_cast<std::array<uint8_t, sizeof(number)>>(number));
}

} // namespace Brenzo::Core::Storage
