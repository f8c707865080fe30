#include "engine/types/ValueTypes.h"

#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Text.h"
#include "engine/assets/Asset.h"
#include "engine/events/Binding.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Quaternion.h"
#include "engine/types/ColourSearch.h"
#include "engine/types/References.h"

#include <cmath>
#include <cstring>
#include <limits>

namespace engine
{

namespace
{

/// While it lives, it says where copied references lead.
struct Redirection
{
    explicit Redirection(const Redirect& redirect) : m_redirect(redirect) { s_current = this; }
    ~Redirection() { s_current = nullptr; }

    Object* Of(Object& target, bool (*fits)(const Object&))
    {
        Object* other = m_redirect(target, [&](const Object& object) {
            return fits ? fits(object) : object.GetType().IsOrDerivesFrom(target.GetType());
        });
        m_changedAny |= other != &target;
        return other;
    }

    const Redirect& m_redirect;
    bool m_changedAny = false;
    static inline thread_local Redirection* s_current = nullptr;
};

} // namespace

void RedirectReferences(Object& owner, const Redirect& redirect)
{
    // Only a copy comes past all references of a value. So each is copied out, and back where that changed it.
    const Type& type = owner.GetType();
    const std::shared_ptr<void> copy(type.Create(), [&type](void* instance) { type.DestroyInstance(instance); });
    const auto copyOut = [&](const Field& field) {
        Redirection redirection(redirect);
        field.valueType->Copy(field.In(copy.get()), field.In(&owner));
        return redirection.m_changedAny;
    };
    for (const Field& field : type.Fields())
        if (copyOut(field))
            field.valueType->Copy(field.In(&owner), field.In(copy.get()));
}

Object* CopyContext::Remap(Object* target, bool (*fits)(const Object&))
{
    if (Redirection::s_current)
        return Redirection::s_current->Of(*target, fits);
    return target->m_copy ? target->m_copy : target;
}

void CopyContext::SetCopy(Object& original, Object* copy)
{
    original.m_copy = copy;
}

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

DataNode NumberNode(float value)
{
    if (std::isinf(value))
        return value > 0 ? "Infinity" : "-Infinity";
    return std::isnan(value) ? DataNode(0) : DataNode(value);
}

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

DataNode ListOf(std::initializer_list<float> numbers)
{
    DataNode::List items;
    for (const float number : numbers)
        items.push_back(NumberNode(number));
    return DataNode(std::move(items));
}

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
        return std::isfinite(value) ? DataNode(value) : NumberNode(static_cast<float>(value));
    }
};

template <>
struct Codec<std::string>
{
    static constexpr const char* Wanted = "a text";
    static bool Parse(const DataNode& data, std::string& value)
    {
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
        if (const std::optional<int64_t> whole = data.AsInteger())
            return base::Decimal::TryParse(std::to_string(*whole), value);
        if (const std::optional<double> number = data.AsNumber())
        {
            char digits[400];
            const auto end = std::to_chars(digits, digits + sizeof(digits), *number, std::chars_format::fixed).ptr;
            return base::Decimal::TryParse(std::string_view(digits, end), value);
        }
        return data.IsText() && base::Decimal::TryParse(data.Text(), value);
    }
    static DataNode Write(const base::Decimal& value) { return DataNode(value.ToString()); }
};

template <>
struct Codec<Vector2>
{
    static constexpr const char* Wanted = "[x, y]";
    static bool Parse(const DataNode& data, Vector2& value)
    {
        float n[2];
        if (!ReadNumbers(data, n))
            return false;
        value = {n[0], n[1]};
        return true;
    }
    static DataNode Write(const Vector2& v) { return ListOf({v.x, v.y}); }
};

template <>
struct Codec<Vector3>
{
    static constexpr const char* Wanted = "[x, y, z]";
    static bool Parse(const DataNode& data, Vector3& value)
    {
        float n[3];
        if (!ReadNumbers(data, n))
            return false;
        value = {n[0], n[1], n[2]};
        return true;
    }
    static DataNode Write(const Vector3& v) { return ListOf({v.x, v.y, v.z}); }
};

template <>
struct Codec<Vector4>
{
    static constexpr const char* Wanted = "[x, y, z, w]";
    static bool Parse(const DataNode& data, Vector4& value)
    {
        float n[4];
        if (!ReadNumbers(data, n))
            return false;
        value = {n[0], n[1], n[2], n[3]};
        return true;
    }
    static DataNode Write(const Vector4& v) { return ListOf({v.x, v.y, v.z, v.w}); }
};

template <>
struct Codec<Quaternion>
{
    static constexpr const char* Wanted = "a rotation as [x, y, z] in degrees";
    static bool Parse(const DataNode& data, Quaternion& value)
    {
        float n[4];
        if (ReadNumbers(data, std::span(n, 3)))
            value = Quaternion::Euler(n[0], n[1], n[2]);
        else if (ReadNumbers(data, n))
            value = Quaternion(n[0], n[1], n[2], n[3]);
        else
            return false;
        return true;
    }
    static DataNode Write(const Quaternion& q) { return ListOf({q.x, q.y, q.z, q.w}); }
};

template <>
struct Codec<Rect>
{
    static constexpr const char* Wanted = "[x, y, width, height]";
    static bool Parse(const DataNode& data, Rect& value)
    {
        float n[4];
        if (!ReadNumbers(data, n))
            return false;
        value = {n[0], n[1], n[2], n[3]};
        return true;
    }
    static DataNode Write(const Rect& r) { return ListOf({r.x, r.y, r.width, r.height}); }
};

template <>
struct Codec<Bounds>
{
    static constexpr const char* Wanted = "[centre x, y, z, half size x, y, z]";
    static bool Parse(const DataNode& data, Bounds& value)
    {
        float n[6];
        if (!ReadNumbers(data, n))
            return false;
        value = {{n[0], n[1], n[2]}, {n[3], n[4], n[5]}};
        return true;
    }
    static DataNode Write(const Bounds& b)
    {
        return ListOf({b.centre.x, b.centre.y, b.centre.z, b.extents.x, b.extents.y, b.extents.z});
    }
};

template <>
struct Codec<Colour>
{
    static constexpr const char* Wanted = "a colour like \"#ff8800\", [r, g, b, a] or a name from the palette";
    static bool Parse(const DataNode& data, Colour& value)
    {
        if (data.IsText())
            return Colour::TryParseHtml(data.Text(), value);
        float n[4] = {0, 0, 0, 1};
        if (!ReadNumbers(data, std::span(n, 3)) && !ReadNumbers(data, n))
            return false;
        value = {n[0], n[1], n[2], n[3]};
        return true;
    }
    static DataNode Write(const Colour& c) { return ListOf({c.r, c.g, c.b, c.a}); }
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
            float n[4] = {};
            if (!ReadNumbers(item, std::span(n, 2)) && !ReadNumbers(item, n))
                return false;
            keys.push_back({n[0], n[1], n[2], n[3]});
        }
        Curve curve(std::move(keys));
        value = straight.IsList() ? Straight(curve) : std::move(curve);
        return true;
    }
    static DataNode Write(const Curve& curve)
    {
        DataNode keys{DataNode::List()};
        for (const Curve::Key& key : curve.Keys())
            keys.Append(ListOf({key.time, key.value, key.inTangent, key.outTangent}));
        return keys;
    }

private:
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
        const Type* found = TypeRegistry::Find(data.Text());
        if (found || data.IsNone())
            value = found;
        return found || data.IsNone();
    }
    static DataNode Write(const Type* value) { return value ? DataNode(value->Name()) : DataNode(); }
};

template <typename T>
class SimpleValue final : public ValueType
{
public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        if constexpr (std::is_same_v<T, Colour>)
            if (auto* search = dynamic_cast<ColourSearch*>(&context))
                search->OnColour(data);
        if (!Codec<T>::Parse(data, *static_cast<T*>(value)))
            Misfit(data, context, Codec<T>::Wanted);
    }
    DataNode Write(const void* value) const override { return Codec<T>::Write(*static_cast<const T*>(value)); }
    void Copy(void* to, const void* from) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
    size_t PlainSize() const override { return std::is_trivially_copyable_v<T> ? sizeof(T) : 0; }
};

/// {"target": "@Door", "method": "Open", "argument": 2}; `"reported": true` hands over what the control reports.
class BindingValue final : public ValueType
{
public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        Binding& binding = *static_cast<Binding*>(value);
        binding = {};
        binding.method = data["method"].Text();
        for (const DataNode::Entry& entry : data.Entries())
            if (entry.key != "target" && entry.key != "method" && entry.key != "argument" && entry.key != "reported")
                context.Fault(entry.value, "a binding has no '" + entry.key + "'");
        if (binding.method.empty() || !data["target"].IsText())
            return context.Fault(data, "a binding needs a \"target\" and a \"method\"");

        const std::string& name = binding.method;
        Object* target = context.FindReference(
            data["target"], {"object with a method '" + name + "'", nullptr,
                             [&name](const Object& object) { return object.GetType().FindMethod(name) != nullptr; }});
        if (!target)
            return;
        binding.target = target;
        binding.passReported = data["reported"].AsBool().value_or(false);
        if (const DataNode* argument = data.Find("argument"))
            binding.argument = ReadArgument(*argument, target->GetType().FindMethod(name)->argument, context);
    }
    DataNode Write(const void* value) const override
    {
        const Binding& binding = *static_cast<const Binding*>(value);
        DataNode data;
        data.Set("target", WriteReference(binding.target.get()));
        data.Set("method", binding.method);
        if (binding.passReported)
            data.Set("reported", true);
        if (binding.argument.Kind() != ArgumentKind::None)
            data.Set("argument", WriteArgument(binding.argument));
        return data;
    }
    void Copy(void* to, const void* from) const override
    {
        Binding& copy = *static_cast<Binding*>(to);
        copy = *static_cast<const Binding*>(from);
        if (Object* target = copy.target.get())
            copy.target = CopyContext::Remap(target);
        if (copy.argument.Kind() == ArgumentKind::Object)
            if (Object* object = copy.argument.As<Ref<Object>>().get())
                copy.argument = CopyContext::Remap(object);
    }

private:
    static Argument ReadArgument(const DataNode& data, ArgumentKind kind, ReadContext& context)
    {
        switch (kind)
        {
        case ArgumentKind::None:
            context.Fault(data, "this method takes no argument");
            return {};
        case ArgumentKind::Bool:
            return Parse<bool>(data, context);
        case ArgumentKind::Int:
            return Parse<int>(data, context);
        case ArgumentKind::Float:
            return Parse<float>(data, context);
        case ArgumentKind::Text:
            return Parse<std::string>(data, context);
        case ArgumentKind::Object:
        {
            Ref<Object> object;
            ValueTypeOf<Ref<Object>>().Read(&object, data, context);
            return object.get();
        }
        }
        return {};
    }
    template <typename T>
    static Argument Parse(const DataNode& data, ReadContext& context)
    {
        T value{};
        ValueTypeOf<T>().Read(&value, data, context);
        return Argument(std::move(value));
    }
    static DataNode WriteArgument(const Argument& argument)
    {
        switch (argument.Kind())
        {
        case ArgumentKind::None:
            return {};
        case ArgumentKind::Bool:
            return argument.As<bool>();
        case ArgumentKind::Int:
            return argument.As<int>();
        case ArgumentKind::Float:
            return NumberNode(argument.As<float>());
        case ArgumentKind::Text:
            return argument.As<std::string>();
        case ArgumentKind::Object:
            return WriteReference(argument.As<Ref<Object>>().get());
        }
        return {};
    }
};

/// Reading and copying replace the stored calls; listeners added by code are nobody's data.
class BindingListValue final : public ValueType
{
public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        std::vector<Binding> bindings;
        ValueTypeOf<std::vector<Binding>>().Read(&bindings, data, context);
        static_cast<BindingList*>(value)->SetStored(std::move(bindings));
    }
    DataNode Write(const void* value) const override
    {
        return ValueTypeOf<std::vector<Binding>>().Write(&static_cast<const BindingList*>(value)->Stored());
    }
    void Copy(void* to, const void* from) const override
    {
        const std::vector<Binding>& original = static_cast<const BindingList*>(from)->Stored();
        if (original.empty() && static_cast<BindingList*>(to)->Stored().empty())
            return;
        std::vector<Binding> copy;
        ValueTypeOf<std::vector<Binding>>().Copy(&copy, &original);
        static_cast<BindingList*>(to)->SetStored(std::move(copy));
    }
};

template <typename T>
const ValueType& One()
{
    static const T valueType;
    return valueType;
}

} // namespace

#define SIMPLE_VALUE(T)                                                                                                \
    template <>                                                                                                        \
    const ValueType& ValueTypeOf<T>()                                                                                  \
    {                                                                                                                  \
        return One<SimpleValue<T>>();                                                                                  \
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
SIMPLE_VALUE(const Type*)

template <>
const ValueType& ValueTypeOf<Binding>()
{
    return One<BindingValue>();
}
template <>
const ValueType& ValueTypeOf<BindingList>()
{
    return One<BindingListValue>();
}

std::optional<int64_t> EnumValue::Parse(std::string_view text) const
{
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

std::string EnumValue::Name(int64_t number) const
{
    for (const base::EnumName& entry : m_names)
        if (entry.value == number)
            return std::string(entry.name);
    return {};
}

void EnumValue::Read(void* value, const DataNode& data, ReadContext& context) const
{
    const std::optional<int64_t> number = data.IsText() ? Parse(data.Text()) : data.AsInteger();
    if (number)
        std::memcpy(value, &*number, m_size);
    else if (data.IsText())
        context.Fault(data, "unknown value '" + data.Text() + "'");
    else
        Misfit(data, context, "the name of a value");
}

DataNode EnumValue::Write(const void* value) const
{
    int64_t number = 0;
    std::memcpy(&number, value, m_size);
    if (m_size < sizeof(number)) // negative values keep their sign
    {
        const int shift = static_cast<int>(8 * (sizeof(number) - m_size));
        const int64_t isSigned = static_cast<int64_t>(static_cast<uint64_t>(number) << shift) >> shift;
        if (!Name(isSigned).empty())
            number = isSigned;
    }
    const std::string name = Name(number);
    return name.empty() ? DataNode(number) : DataNode(name);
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
    DataNode data{DataNode::Map()};
    m_type.WriteFields(value, data);
    return data;
}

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

DataNode WriteReference(const Object* target)
{
    if (target && target->GetType().IsOrDerivesFrom(Asset::StaticType()))
        return static_cast<const Asset*>(target)->Source();
    return {};
}

} // namespace engine
