/*
 * Converts values between content and memory behind untyped pointers. For simple types,
 * SimpleValue casts the pointer and leaves the work to Codec<T>, whose Parse answers false when
 * the data does not fit; SimpleValue then tells the context. Enums, records, references and lists
 * have value types of their own: records hand over to their Type, and lists call the value type of
 * their items, so nested content is handled by recursion. Reading reports faults to the context
 * and goes on, so one bad value does not stop the rest.
 */
#include "engine/types/ValueTypes.h"

#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Text.h"
#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Quaternion.h"
#include "engine/types/ValueSearch.h"

#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <limits>

namespace engine
{

namespace
{

/// Numbers are numbers, but for the one that JSON lacks.
std::optional<double> NumberOf(const DataNode& data)
{
    if (data.Text() == "Infinity")
        return std::numeric_limits<double>::infinity();
    if (data.Text() == "-Infinity")
        return -std::numeric_limits<double>::infinity();
    return data.AsNumber();
}

// Infinities become the texts that NumberOf turns back into numbers. NaN is written as 0, so it
// does not survive a save.
DataNode NumberNode(float value)
{
    if (std::isinf(value))
        return value > 0 ? "Infinity" : "-Infinity";
    return std::isnan(value) ? DataNode(0) : DataNode(value);
}

// A finite number too large for a float, such as 1e39, is refused before the cast, which would be
// undefined for it. Infinity is let through, as a float can hold it.
std::optional<float> FloatOf(const DataNode& data)
{
    const std::optional<double> number = NumberOf(data);
    if (!number || (std::isfinite(*number) && std::abs(*number) > std::numeric_limits<float>::max()))
        return std::nullopt;
    return static_cast<float>(*number);
}

/// A list of exactly this many numbers.
bool ReadNumbers(const DataNode& data, std::span<float> numbers)
{
    // The length is checked before anything is written, but a bad item further on leaves the
    // earlier numbers filled in. Callers therefore pass a local buffer and not the value itself.
    if (data.Items().size() != numbers.size())
        return false;
    for (size_t i = 0; i < numbers.size(); ++i)
    {
        const std::optional<float> number = FloatOf(data.Items()[i]);
        if (!number)
            return false;
        numbers[i] = *number;
    }
    return true;
}

DataNode ListOf(std::span<const float> numbers)
{
    DataNode::List items;
    for (const float number : numbers)
        items.push_back(NumberNode(number));
    return DataNode(std::move(items));
}

// The wanted text opens the sentence, so Wanted in a codec has to read well before "is needed
// here". That is why the one for curves ends in a comma.
void Misfit(const DataNode& data, ReadContext& context, std::string_view wanted)
{
    context.Fault(data, std::string(wanted) + " is needed here, not " + std::string(data.KindName()));
}

// How each kind of value reads and writes; Parse leaves the value alone when the data does not fit.

template <typename T>
struct Codec;

template <typename T>
    requires std::integral<T>
struct Codec<T>
{
    static constexpr const char* Wanted = "a whole number within its range";
    static bool Parse(const DataNode& data, T& value)
    {
        const std::optional<int64_t> number = data.AsInteger();
        // in_range compares by value whatever the signs, so 300 for a uint8_t and -1 for a
        // uint32_t are refused instead of wrapping round.
        if (!number || !std::in_range<T>(*number))
            return false;
        value = static_cast<T>(*number);
        return true;
    }
    static DataNode Write(T value) { return DataNode(static_cast<int64_t>(value)); }
};

template <>
struct Codec<bool>
{
    static constexpr const char* Wanted = "true or false";
    static bool Parse(const DataNode& data, bool& value)
    {
        const std::optional<bool> read = data.AsBool();
        value = read.value_or(value);
        return read.has_value();
    }
    static DataNode Write(bool value) { return DataNode(value); }
};

template <>
struct Codec<float>
{
    static constexpr const char* Wanted = "a number";
    static bool Parse(const DataNode& data, float& value)
    {
        const std::optional<float> read = FloatOf(data);
        value = read.value_or(value);
        return read.has_value();
    }
    static DataNode Write(float value) { return NumberNode(value); }
};

template <>
struct Codec<double>
{
    static constexpr const char* Wanted = "a number";
    static bool Parse(const DataNode& data, double& value)
    {
        const std::optional<double> read = NumberOf(data);
        value = read.value_or(value);
        return read.has_value();
    }
    static DataNode Write(double value)
    {
        // The cast to float keeps infinity and NaN as they are, so both go the way of floats;
        // finite values skip it and keep their full precision.
        return std::isfinite(value) ? DataNode(value) : NumberNode(static_cast<float>(value));
    }
};

template <>
struct Codec<std::string>
{
    static constexpr const char* Wanted = "a text";
    static bool Parse(const DataNode& data, std::string& value)
    {
        // None is accepted here as well as text, unlike in the codec for std::u16string, where it
        // is a misfit.
        if (data.IsText() || data.IsNone())
            value = data.Text();
        return data.IsText() || data.IsNone();
    }
    static DataNode Write(const std::string& value) { return DataNode(value); }
};

template <>
struct Codec<std::u16string>
{
    static constexpr const char* Wanted = "a text";
    static bool Parse(const DataNode& data, std::u16string& value)
    {
        if (data.IsText())
            value = base::ToUtf16(data.Text());
        return data.IsText();
    }
    static DataNode Write(const std::u16string& value) { return DataNode(base::ToUtf8(value)); }
};

template <>
struct Codec<base::DateTime>
{
    static constexpr const char* Wanted = "a date and time like \"2024-05-31T12:00:00Z\"";
    static bool Parse(const DataNode& data, base::DateTime& value)
    {
        if (!data.IsText() || !base::DateTime::TryParse(data.Text(), value))
            return false;
        // Parsing turns UTC into local time, and content must read alike in every time zone.
        if (data.Text().ends_with('Z'))
            value = value.ToUniversalTime();
        return true;
    }
    static DataNode Write(const base::DateTime& value) { return DataNode(value.ToString("o")); }
};

template <>
struct Codec<base::TimeSpan>
{
    static constexpr const char* Wanted = "a number of seconds";
    static bool Parse(const DataNode& data, base::TimeSpan& value)
    {
        const std::optional<double> seconds = data.AsNumber();
        // Put as a negated comparison so that NaN, for which every comparison is false, is refused
        // along with numbers that are too large. The check must come before llround, which has no
        // dependable result for either.
        if (!seconds || !(std::abs(*seconds) < 9e11))
            return false;
        value = base::TimeSpan(std::llround(*seconds * base::TimeSpan::TicksPerSecond));
        return true;
    }
    static DataNode Write(const base::TimeSpan& value) { return DataNode(value.TotalSeconds()); }
};

template <>
struct Codec<base::Decimal>
{
    static constexpr const char* Wanted = "a number, or a text for one with many digits";
    static bool Parse(const DataNode& data, base::Decimal& value)
    {
        // Whole numbers go first and by way of their digits, as a double cannot hold them all:
        // 9007199254740993 would turn into 9007199254740992.
        if (const std::optional<int64_t> whole = data.AsInteger())
            return base::Decimal::TryParse(std::to_string(*whole), value);
        if (const std::optional<double> number = data.AsNumber())
        {
            // Fixed notation is long at both ends: the largest doubles have 309 digits, and the
            // smallest need about 325 decimals after the point, so 400 characters are enough. With
            // no precision given, to_chars writes just the digits needed to get the same double
            // back, so 0.1 stays "0.1".
            char digits[400];
            const auto end = std::to_chars(digits, digits + sizeof(digits), *number, std::chars_format::fixed).ptr;
            return base::Decimal::TryParse(std::string_view(digits, end), value);
        }
        return data.IsText() && base::Decimal::TryParse(data.Text(), value);
    }
    // Written as text, so the digits do not pass through a double; Parse takes the text back in
    // its last step.
    static DataNode Write(const base::Decimal& value) { return DataNode(value.ToString()); }
};

/// For what is nothing but numbers: a list of them, in the order in which they stand there.
template <typename T>
struct NumbersCodec
{
    using Numbers = std::array<float, sizeof(T) / sizeof(float)>;

    static bool Parse(const DataNode& data, T& value)
    {
        Numbers numbers;
        if (!ReadNumbers(data, numbers))
            return false;
        // bit_cast compiles only if T is trivially copyable and as large as the array. T must hold
        // nothing but floats, since a member of another type would be filled with the bits of a
        // float. The order of the members is the order in the content, so moving them changes what
        // saved lists mean.
        value = std::bit_cast<T>(numbers);
        return true;
    }
    static DataNode Write(const T& value) { return ListOf(std::bit_cast<Numbers>(value)); }
};

template <>
struct Codec<Vector2> : NumbersCodec<Vector2>
{
    static constexpr const char* Wanted = "[x, y]";
};

template <>
struct Codec<Vector3> : NumbersCodec<Vector3>
{
    static constexpr const char* Wanted = "[x, y, z]";
};

template <>
struct Codec<Vector4> : NumbersCodec<Vector4>
{
    static constexpr const char* Wanted = "[x, y, z, w]";
};

template <>
struct Codec<Rect> : NumbersCodec<Rect>
{
    static constexpr const char* Wanted = "[x, y, width, height]";
};

template <>
struct Codec<Bounds> : NumbersCodec<Bounds>
{
    static constexpr const char* Wanted = "[centre x, y, z, half size x, y, z]";
};

template <>
struct Codec<Quaternion> : NumbersCodec<Quaternion>
{
    static constexpr const char* Wanted = "a rotation as [x, y, z] in degrees";
    static bool Parse(const DataNode& data, Quaternion& value)
    {
        float degrees[3];
        // Three numbers are angles. A list of another length is tried as the raw components, which
        // is the form the inherited Write gives, so a saved rotation comes back without a detour
        // through angles.
        if (!ReadNumbers(data, degrees))
            return NumbersCodec::Parse(data, value);
        value = Quaternion::Euler(degrees[0], degrees[1], degrees[2]);
        return true;
    }
};

template <>
struct Codec<Colour> : NumbersCodec<Colour>
{
    static constexpr const char* Wanted = "a colour like \"#ff8800\", [r, g, b, a] or a name from the palette";
    static bool Parse(const DataNode& data, Colour& value)
    {
        if (data.IsText())
            return Colour::TryParseHtml(data.Text(), value);
        float opaque[3];
        // Three numbers leave out the alpha. Other lengths go to the base, which wants the full
        // list that Write gives.
        if (!ReadNumbers(data, opaque))
            return NumbersCodec::Parse(data, value);
        value = {opaque[0], opaque[1], opaque[2]};
        return true;
    }
};

template <>
struct Codec<Curve>
{
    static constexpr const char* Wanted = "a curve like [[0, 0], [1, 5]], {\"linear\": […]} for straight lines,";
    static bool Parse(const DataNode& data, Curve& value)
    {
        const DataNode& straight = data["linear"];
        if (!data.IsList() && !straight.IsList())
            return false;
        std::vector<Curve::Key> keys;
        for (const DataNode& item : straight.IsList() ? straight.Items() : data.Items())
        {
            // A key is [time, value] or all four numbers with the tangents. The zeros matter for
            // the short form, where they are the tangents. A failed first try for two numbers does
            // not spoil the second, because a list of four is turned down by its length before
            // anything is written.
            float n[4] = {};
            if (!ReadNumbers(item, std::span(n, 2)) && !ReadNumbers(item, n))
                return false;
            keys.push_back({n[0], n[1], n[2], n[3]});
        }
        Curve curve(std::move(keys));
        value = straight.IsList() ? Straight(curve) : std::move(curve);
        return true;
    }
    // The tangents are written out for all keys, so a curve read from "linear" is saved as a plain
    // list of four numbers a key and needs no mark to read back the same.
    static DataNode Write(const Curve& curve)
    {
        DataNode keys{DataNode::List()};
        for (const Curve::Key& key : curve.Keys())
            keys.Append(ListOf(std::array{key.time, key.value, key.inTangent, key.outTangent}));
        return keys;
    }

private:
    // Gives both ends of a segment its slope: from key (0, 0) to key (2, 6) it is 3, set as the
    // out tangent of the first and the in tangent of the second. Keys at the same time are passed
    // over, as the slope would divide by zero. The in tangent of the first key and the out tangent
    // of the last stay as they were.
    static Curve Straight(const Curve& curve)
    {
        std::vector<Curve::Key> keys = curve.Keys();
        for (size_t i = 1; i < keys.size(); ++i)
            if (const float length = keys[i].time - keys[i - 1].time; length > 0.0f)
                keys[i].inTangent = keys[i - 1].outTangent = (keys[i].value - keys[i - 1].value) / length;
        return Curve(std::move(keys));
    }
};

template <>
struct Codec<const Type*>
{
    static constexpr const char* Wanted = "the name of a type";
    static bool Parse(const DataNode& data, const Type*& value)
    {
        // An unknown name is refused and leaves the old type in place, while None is accepted even
        // if no type is found.
        const Type* found = TypeRegistry::Find(data.Text());
        if (found || data.IsNone())
            value = found;
        return found || data.IsNone();
    }
    static DataNode Write(const Type* value) { return value ? DataNode(value->Name()) : DataNode(); }
};

// std::vector<bool> packs its items into bits, so they have no addresses of their own for an
// item's value type to work on. Hence the whole list is one simple value.
template <>
struct Codec<std::vector<bool>>
{
    static constexpr const char* Wanted = "a list of true and false";
    static bool Parse(const DataNode& data, std::vector<bool>& value)
    {
        std::vector<bool> read;
        // Items that are not booleans are left out here and show up as a difference in length
        // below: [true, 3] reads one of two and is refused as a whole.
        for (const DataNode& item : data.Items())
            if (const std::optional<bool> isTrue = item.AsBool())
                read.push_back(*isTrue);
        if ((!data.IsList() && !data.IsNone()) || read.size() != data.Items().size())
            return false;
        value = std::move(read);
        return true;
    }
    static DataNode Write(const std::vector<bool>& value)
    {
        return DataNode(DataNode::List(value.begin(), value.end()));
    }
};

// Joins a Codec to the untyped interface; the pointers passed in must point to a T. A ValueSearch
// hears of a colour before it is parsed, so also of one that then fails. PlainSize lets ListValue
// copy trivially copyable items in one block.
template <typename T>
class SimpleValue final : public ValueType
{
public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        if constexpr (std::is_same_v<T, Colour>)
            if (auto* search = dynamic_cast<ValueSearch*>(&context))
                search->OnColour(data);
        if (!Codec<T>::Parse(data, *static_cast<T*>(value)))
            Misfit(data, context, Codec<T>::Wanted);
    }
    DataNode Write(const void* value) const override { return Codec<T>::Write(*static_cast<const T*>(value)); }
    void Copy(void* to, const void* from) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
    size_t PlainSize() const override { return std::is_trivially_copyable_v<T> ? sizeof(T) : 0; }
};

} // namespace

// The local static is made on the first call, and later calls return the same instance. A type
// with a comma in its name would be split into two macro arguments and needs an alias first.
#define SIMPLE_VALUE(T)                                                                                                \
    template <>                                                                                                        \
    const ValueType& ValueTypeOf<T>()                                                                                  \
    {                                                                                                                  \
        static const SimpleValue<T> valueType;                                                                         \
        return valueType;                                                                                              \
    }

SIMPLE_VALUE(bool)
SIMPLE_VALUE(int8_t)
SIMPLE_VALUE(int16_t)
SIMPLE_VALUE(int32_t)
SIMPLE_VALUE(int64_t)
SIMPLE_VALUE(uint8_t)
SIMPLE_VALUE(uint16_t)
SIMPLE_VALUE(uint32_t)
SIMPLE_VALUE(uint64_t)
SIMPLE_VALUE(float)
SIMPLE_VALUE(double)
SIMPLE_VALUE(std::string)
SIMPLE_VALUE(std::u16string)
SIMPLE_VALUE(base::DateTime)
SIMPLE_VALUE(base::TimeSpan)
SIMPLE_VALUE(base::Decimal)
SIMPLE_VALUE(Vector2)
SIMPLE_VALUE(Vector3)
SIMPLE_VALUE(Vector4)
SIMPLE_VALUE(Quaternion)
SIMPLE_VALUE(Rect)
SIMPLE_VALUE(Bounds)
SIMPLE_VALUE(Colour)
SIMPLE_VALUE(Curve)
SIMPLE_VALUE(std::vector<bool>)
SIMPLE_VALUE(const Type*)

std::optional<int64_t> EnumValue::Parse(std::string_view text) const
{
    // Names joined by commas are combined bit by bit: with A = 1 and B = 4, "A, B" gives 5. One
    // unknown name refuses the whole text.
    int64_t sum = 0;
    while (true)
    {
        const size_t comma = text.find(',');
        const std::string_view name = base::Trim(text.substr(0, comma));
        const auto entry =
            std::find_if(m_names.begin(), m_names.end(), [name](const base::EnumName& e) { return e.name == name; });
        if (entry == m_names.end())
            return std::nullopt;
        sum |= entry->value;
        if (comma == std::string_view::npos)
            return sum;
        text.remove_prefix(comma + 1);
    }
}

// Where several names share a number, the first in the table wins. An empty result means that the
// number has no name.
std::string_view EnumValue::Name(int64_t number) const
{
    for (const base::EnumName& entry : m_names)
        if (entry.value == number)
            return entry.name;
    return {};
}

void EnumValue::Read(void* value, const DataNode& data, ReadContext& context) const
{
    // Numbers are accepted as well as names, since Write falls back to them. Unless values can be
    // joined, the number needs a name of its own, which also turns down a combination like "A, B"
    // whose sum has none.
    const std::optional<int64_t> number = data.IsText() ? Parse(data.Text()) : data.AsInteger();
    if (number && (m_canJoin || !Name(*number).empty())) // tables have no place for others
        std::memcpy(value, &*number, m_size);
    else if (data.IsText())
        context.Fault(data, "unknown value '" + data.Text() + "'");
    else
        Misfit(data, context, "the name of a value");
}

DataNode EnumValue::Write(const void* value) const
{
    // Only m_size bytes are filled in below, so the rest must start at zero. This counts on
    // little-endian order, where the first bytes are the lowest.
    int64_t number = 0;
    std::memcpy(&number, value, m_size);
    if (m_size < sizeof(number)) // negative values keep their sign
    {
        // Shifting up and back down copies the sign bit: the single byte 255 is moved by 56 bits
        // and comes back as -1. That reading is used only if the table names it; otherwise 255
        // stays 255, as in an unsigned enum.
        const int shift = static_cast<int>(8 * (sizeof(number) - m_size));
        const int64_t isSigned = static_cast<int64_t>(static_cast<uint64_t>(number) << shift) >> shift;
        if (!Name(isSigned).empty())
            number = isSigned;
    }
    const std::string_view name = Name(number);
    return name.empty() ? DataNode(number) : DataNode(std::string(name));
}

void EnumValue::Copy(void* to, const void* from) const
{
    std::memcpy(to, from, m_size);
}

void RecordValue::Read(void* value, const DataNode& data, ReadContext& context) const
{
    m_type.ReadFields(value, data, context);
}

DataNode RecordValue::Write(const void* value) const
{
    // Starting from a map keeps a record with no fields written distinct from None.
    DataNode data{DataNode::Map()};
    m_type.WriteFields(value, data);
    return data;
}

namespace
{

/// Objects are the first thing in whatever derives from them, so a reference to any of them is one to the object.
Ref<Object> ReferenceIn(const void* value)
{
    // The bytes are copied because the field may be a Ref to a derived class. This needs all such
    // Refs to share one layout, and it runs none of the field's own constructors or assignments;
    // SetReference works the same way in the other direction.
    Ref<Object> reference;
    std::memcpy(&reference, value, sizeof(reference));
    return reference;
}

void SetReference(void* value, Object* target)
{
    const Ref<Object> reference = target;
    std::memcpy(value, &reference, sizeof(reference));
}

} // namespace

void ReferenceValue::Read(void* value, const DataNode& data, ReadContext& context) const
{
    // None and empty text both clear the reference. A name for which the context finds nothing
    // leaves the field as it was.
    if (data.IsNone() || (data.IsText() && data.Text().empty()))
        return SetReference(value, nullptr);
    const auto fits = [this](const Object& object) { return object.GetType().IsOrDerivesFrom(m_type); };
    if (Object* found = context.FindReference(data, {m_type.Name(), &m_type, fits}))
        SetReference(value, found);
}

DataNode ReferenceValue::Write(const void* value) const
{
    return WriteReference(ReferenceIn(value).get());
}

void ReferenceValue::Copy(void* to, const void* from) const
{
    Object* target = ReferenceIn(from).get();
    Object* copy = target ? CopyContext::Remap(target, m_type) : nullptr;
    // If the target stays the same, or there is none, the bytes of the original are carried over
    // untouched. A new Ref is made only when Remap gives another object.
    if (copy == target)
        std::memcpy(to, from, sizeof(Ref<Object>));
    else
        SetReference(to, copy);
}

void ListValue::Read(void* value, const DataNode& data, ReadContext& context) const
{
    if (!data.IsList() && !data.IsNone())
        return context.Fault(data, "a list is needed here");
    // MakeItems comes first, as the items are then read in place, one m_itemSize after another. An
    // item that does not fit is reported by its own value type, and those after it still land in
    // their places.
    char* to = MakeItems(value, data.Items().size());
    for (const DataNode& item : data.Items())
    {
        m_item.Read(to, item, context);
        to += m_itemSize;
    }
}

DataNode ListValue::Write(const void* value) const
{
    const Items items = ItemsOf(const_cast<void*>(value));
    DataNode::List written;
    for (size_t i = 0; i < items.count; ++i)
        written.push_back(m_item.Write(items.first + i * m_itemSize));
    return DataNode(std::move(written));
}

void ListValue::Copy(void* to, const void* from) const
{
    const Items original = ItemsOf(const_cast<void*>(from));
    char* copy = MakeItems(to, original.count);
    // One block copy will do when the plain size covers the whole item; a size of 0 sends items
    // through Copy, as references need for remapping. Empty lists skip memcpy, whose pointers must
    // be valid even for zero bytes.
    if (original.count > 0 && m_item.PlainSize() == m_itemSize)
        std::memcpy(copy, original.first, original.count * m_itemSize);
    else
        for (size_t i = 0; i < original.count; ++i)
            m_item.Copy(copy + i * m_itemSize, original.first + i * m_itemSize);
}

// Passed on to the items, so that records inside lists, and lists of lists, hear of it too.
void ListValue::BeforeSave(void* value) const
{
    const Items items = ItemsOf(value);
    for (size_t i = 0; i < items.count; ++i)
        m_item.BeforeSave(items.first + i * m_itemSize);
}

// Without a "type" text the base itself is meant, which then must not be abstract. Returns null
// after telling the context of a fault, so callers must check before they create anything. The
// fault points at the name if there is one, else at the whole node.
const Type* ReadNamedType(const DataNode& data, const Type& base, ReadContext& context)
{
    const DataNode& name = data["type"];
    const Type* type = name.IsText() ? TypeRegistry::Find(name.Text()) : &base;
    const DataNode& at = name.IsText() ? name : data;
    if (!type)
        context.Fault(at, "unknown type '" + name.Text() + "'");
    else if (!type->IsOrDerivesFrom(base))
        context.Fault(at, type->Name() + " is no " + base.Name());
    else if (type->IsAbstract())
        context.Fault(at, "a \"type\" derived from " + base.Name() + " is needed here");
    else
        return type;
    return nullptr;
}

// Only assets have a written form, their Source; null and objects of other types give an empty
// node. The type check has to come before the cast, which checks nothing itself.
DataNode WriteReference(const Object* target)
{
    if (target && target->GetType().IsOrDerivesFrom(Asset::StaticType()))
        return static_cast<const Asset*>(target)->Source();
    return {};
}

} // namespace engine
