/*
 * Turns C++ values into content and back for callers that hold no more than a void pointer and a
 * `const ValueType&`. The general ValueTypeOf<T>() at the end asks ValueTypeMaker<T> for a fitting
 * converter once and keeps it, while the specialisations declared at the top answer for the basic
 * types instead. Converters of containers refer to the converter of their item type and hand Read,
 * Write, Copy and BeforeSave on to it, so nested types work by recursion. The casts from void are
 * unchecked: a pointer must lead to exactly the type that the converter was made for.
 */
#pragma once

#include "base/Enum.h"
#include "base/OrderedMap.h"
#include "engine/objects/Object.h"
#include "engine/types/Type.h"
#include "engine/types/ValueType.h"

#include <array>
#include <charconv>
#include <concepts>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace base
{
// Names are enough for these types and the ones below, since a specialisation of ValueTypeOf
// returns a reference to a ValueType and never needs the size or members of the type it is for.
class DateTime;
class Decimal;
class TimeSpan;
} // namespace base

namespace engine
{

class BindingList;
class Curve;
struct Binding;
struct Bounds;
struct Colour;
struct Quaternion;
struct Rect;
struct Vector2;
struct Vector3;
struct Vector4;

// What content can hold as it is. Vectors are lists of numbers; a rotation is a list of three angles or four numbers; a
// colour "#rrggbb", a name or a list; a curve a list of [time, value] or [time, value, in, out]; a time span seconds.
template <>
const ValueType& ValueTypeOf<bool>();
// Specialisations have to be declared before their first use. Without that, ValueTypeOf<int8_t>()
// would instantiate the general template and stop at the static_assert in ValueTypeMaker.
template <>
const ValueType& ValueTypeOf<int8_t>();
template <>
const ValueType& ValueTypeOf<int16_t>();
template <>
const ValueType& ValueTypeOf<int32_t>();
template <>
const ValueType& ValueTypeOf<int64_t>();
template <>
const ValueType& ValueTypeOf<uint8_t>();
template <>
const ValueType& ValueTypeOf<uint16_t>();
template <>
const ValueType& ValueTypeOf<uint32_t>();
template <>
const ValueType& ValueTypeOf<uint64_t>();
template <>
const ValueType& ValueTypeOf<float>();
template <>
const ValueType& ValueTypeOf<double>();
template <>
const ValueType& ValueTypeOf<std::string>();
template <>
const ValueType& ValueTypeOf<std::u16string>();
template <>
const ValueType& ValueTypeOf<base::DateTime>();
template <>
const ValueType& ValueTypeOf<base::TimeSpan>();
template <>
const ValueType& ValueTypeOf<base::Decimal>();
template <>
const ValueType& ValueTypeOf<Vector2>();
template <>
const ValueType& ValueTypeOf<Vector3>();
template <>
const ValueType& ValueTypeOf<Vector4>();
template <>
const ValueType& ValueTypeOf<Quaternion>();
template <>
const ValueType& ValueTypeOf<Rect>();
template <>
const ValueType& ValueTypeOf<Bounds>();
template <>
const ValueType& ValueTypeOf<Colour>();
template <>
const ValueType& ValueTypeOf<Curve>();
template <>
const ValueType& ValueTypeOf<Binding>();
template <>
const ValueType& ValueTypeOf<BindingList>();
// The standard library packs std::vector<bool> into bits, so it has no data() and no address for a
// single item. VectorValue works with such addresses and cannot serve it.
template <>
const ValueType& ValueTypeOf<std::vector<bool>>();
/// A type by its name.
template <>
const ValueType& ValueTypeOf<const Type*>();

/// A type that says of itself what is reachable by name.
template <typename T>
concept Described = requires {
    { T::StaticType() } -> std::same_as<const Type&>;
};
/// One whose instances know their own type, so content may hold a derived one.
template <typename T>
concept SelfDescribed = Described<T> && requires(const T& value) { value.GetType(); };

/// Values with a name for each: "SHOTGUN". Where the enumeration has an operator |, several may be joined by commas:
/// "Warning, Error".
class EnumValue final : public ValueType
{
public:
    // The class is no template, so all it knows of the enumeration comes in here, including how
    // many bytes a value takes. The names are a span and not a copy, so their table has to outlive
    // this object.
    EnumValue(std::span<const base::EnumName> names, size_t size, bool canJoin)
        : m_names(names), m_size(size), m_canJoin(canJoin)
    {}
    void Read(void* value, const DataNode& data, ReadContext& context) const override;
    DataNode Write(const void* value) const override;
    void Copy(void* to, const void* from) const override;
    size_t PlainSize() const override { return m_size; }

    std::optional<int64_t> Parse(std::string_view text) const;
    std::string_view Name(int64_t number) const; // empty for a number without one

private:
    std::span<const base::EnumName> m_names;
    size_t m_size; // bytes
    bool m_canJoin;
};

/// A record held in place.
class RecordValue final : public ValueType
{
public:
    explicit RecordValue(const Type& type) : m_type(type) {}
    void Read(void* value, const DataNode& data, ReadContext& context) const override;
    DataNode Write(const void* value) const override;
    void Copy(void* to, const void* from) const override { m_type.CopyValues(to, from); }
    // Containers hand on the answer of their item, so a list of optional records reports records
    // as well.
    bool HoldsRecords() const override { return true; }
    void BeforeSave(void* value) const override { m_type.BeforeSave(value); }
    const Type& RecordType() const { return m_type; }

private:
    // Only referred to: the Type has to live at least as long as this converter.
    const Type& m_type;
};

/// An asset by where it came from; other objects have no name that outlives the run, and nothing is written for them.
DataNode WriteReference(const Object* target);

/// Content names the target: "@Arm/Hand" for an object of the same tree, "bundle:path" for an asset.
class ReferenceValue final : public ValueType
{
public:
    explicit ReferenceValue(const Type& type) : m_type(type) {}
    void Read(void* value, const DataNode& data, ReadContext& context) const override;
    DataNode Write(const void* value) const override;
    void Copy(void* to, const void* from) const override;

private:
    const Type& m_type;
};

/// A reference to whatever has a plain interface.
template <typename T>
class InterfaceReferenceValue final : public ValueType
{
public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        // There are three outcomes: none or an empty text clears the reference, a target that is
        // found is stored, and one that is not found leaves the old value as it was. Fits goes
        // along as the test for candidates, because T, unlike the target of a ReferenceValue,
        // brings no Type.
        if (data.IsNone() || (data.IsText() && data.Text().empty()))
            *static_cast<Ref<T>*>(value) = nullptr;
        else if (Object* found = context.FindReference(data, {std::string(SpelledName<T>()), nullptr, Fits}))
            *static_cast<Ref<T>*>(value) = dynamic_cast<T*>(found);
    }
    DataNode Write(const void* value) const override { return WriteReference(ObjectOf(value)); }
    void Copy(void* to, const void* from) const override
    {
        const Ref<T>& original = *static_cast<const Ref<T>*>(from);
        Object* target = ObjectOf(from);
        // Remap may answer with another object than the target. If it gives the same one, or if
        // there is no target and both are null, the original Ref is copied as it is, which also
        // keeps an interface for which ObjectOf finds no object. Only a different object has to be
        // cast back to T.
        Object* copy = target ? CopyContext::Remap(target, Fits) : nullptr;
        *static_cast<Ref<T>*>(to) = copy == target ? original : Ref<T>(dynamic_cast<T*>(copy));
    }

private:
    static Object* ObjectOf(const void* value)
    {
        // ObjectOfInterface works on the interface pointer and its result is taken as const; the
        // cast lifts that, because Remap and WriteReference are called with one common, plain
        // Object pointer.
        return const_cast<Object*>(ObjectOfInterface(static_cast<const Ref<T>*>(value)->get()));
    }
    // T need not derive from Object, so this casts across from the object to its interface, which
    // takes a dynamic_cast. Being static, it can be passed on as a plain function.
    static bool Fits(const Object& object) { return dynamic_cast<const T*>(&object) != nullptr; }
};

/// A std::vector, of items that lie `itemSize` bytes apart.
class ListValue : public ValueType
{
public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override;
    DataNode Write(const void* value) const override;
    void Copy(void* to, const void* from) const override;
    bool HoldsRecords() const override { return m_item.HoldsRecords(); }
    void BeforeSave(void* value) const override;

protected:
    // A view of the list without its item type. The item at index i begins at first + i *
    // itemSize, so with items of 12 bytes the third one lies 24 bytes in.
    struct Items
    {
        char* first;
        size_t count;
    };

    ListValue(const ValueType& item, size_t itemSize) : m_item(item), m_itemSize(itemSize) {}
    virtual Items ItemsOf(void* list) const = 0;
    /// Replaces them all by so many new ones.
    virtual char* MakeItems(void* list, size_t count) const = 0;

private:
    // Not owned. For types made by the general ValueTypeOf it lives in a static there, which is
    // complete before the converter of the list is.
    const ValueType& m_item;
    size_t m_itemSize;
};

// The part of a list converter that knows the real vector type. The allocator belongs to that
// type: a vector with another allocator is a different class, and the casts from void have to name
// the right one.
template <typename T, typename Allocator>
class VectorValue final : public ListValue
{
    using List = std::vector<T, Allocator>;

public:
    VectorValue() : ListValue(ValueTypeOf<T>(), sizeof(T)) {}

protected:
    Items ItemsOf(void* list) const override
    {
        List& items = *static_cast<List*>(list);
        // An empty vector may give a null pointer here, so `first` may be used only when the count
        // is above zero.
        return {reinterpret_cast<char*>(items.data()), items.size()};
    }
    char* MakeItems(void* list, size_t count) const override
    {
        List& items = *static_cast<List*>(list);
        // A bare resize would keep the items already there with their old values. Clearing first
        // makes each item a new, value-initialised one, whatever the list held before.
        items.clear();
        items.resize(count);
        // Asked for after the resize, which may have moved the storage. The address holds only
        // until the vector grows again.
        return reinterpret_cast<char*>(items.data());
    }
};

template <typename T, size_t Count>
class ArrayValue final : public ValueType
{
    using Array = std::array<T, Count>;

public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        // A list that is too long is refused before any item is written. A shorter one is fine and
        // sets the leading items only: with a Count of 4, a list of two changes items 0 and 1 and
        // leaves 2 and 3 as they were.
        if (!data.IsList() || data.Items().size() > Count)
            return context.Fault(data, "a list of at most " + std::to_string(Count) + " is needed here");
        T* to = static_cast<Array*>(value)->data();
        for (const DataNode& item : data.Items())
            m_item.Read(to++, item, context);
    }
    DataNode Write(const void* value) const override
    {
        // The result has exactly Count items, so reading it back sets the whole array.
        DataNode::List items;
        for (const T& item : *static_cast<const Array*>(value))
            items.push_back(m_item.Write(&item));
        return DataNode(std::move(items));
    }
    void Copy(void* to, const void* from) const override
    {
        for (size_t i = 0; i < Count; ++i)
            m_item.Copy(&(*static_cast<Array*>(to))[i], &(*static_cast<const Array*>(from))[i]);
    }
    // Three items of 4 plain bytes make 12. An item that answers 0 makes the array answer 0 too.
    size_t PlainSize() const override { return m_item.PlainSize() * Count; }
    bool HoldsRecords() const override { return m_item.HoldsRecords(); }
    void BeforeSave(void* value) const override
    {
        for (T& item : *static_cast<Array*>(value))
            m_item.BeforeSave(&item);
    }

private:
    const ValueType& m_item = ValueTypeOf<T>();
};

/// Nothing in content is no value.
template <typename T>
class OptionalValue final : public ValueType
{
    using Optional = std::optional<T>;

public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        Optional& optional = *static_cast<Optional*>(value);
        if (data.IsNone())
            return optional.reset();
        // A value that is already there is kept and read over, so whatever the item's Read leaves
        // alone survives. Only an empty optional starts from a new T.
        if (!optional)
            optional.emplace();
        m_item.Read(&*optional, data, context);
    }
    DataNode Write(const void* value) const override
    {
        const Optional& optional = *static_cast<const Optional*>(value);
        return optional ? m_item.Write(&*optional) : DataNode();
    }
    void Copy(void* to, const void* from) const override
    {
        Optional& copy = *static_cast<Optional*>(to);
        // The target is emptied before the original is looked at, so the two must be different
        // objects. The item is then copied into a new T and not over an old one.
        copy.reset();
        if (const Optional& original = *static_cast<const Optional*>(from))
            m_item.Copy(&copy.emplace(), &*original);
    }
    bool HoldsRecords() const override { return m_item.HoldsRecords(); }
    void BeforeSave(void* value) const override
    {
        if (Optional& optional = *static_cast<Optional*>(value))
            m_item.BeforeSave(&*optional);
    }

private:
    const ValueType& m_item = ValueTypeOf<T>();
};

/// Keys are texts, names of an enumeration, or whole numbers.
template <typename Key, typename T, typename Hash>
class MapValue final : public ValueType
{
    using Map = base::OrderedMap<Key, T, Hash>;

public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        // None is accepted and leaves an empty map. Anything else that is no map is a fault, and
        // the map keeps what it had, because it is cleared only after this check.
        if (!data.IsMap() && !data.IsNone())
            return context.Fault(data, "a map is needed here");
        Map& map = *static_cast<Map*>(value);
        map.Clear();
        for (const DataNode::Entry& entry : data.Entries())
        {
            // A key that cannot be read costs only its own entry: the fault is reported and the
            // loop goes on. Different texts can mean the same number, as "7" and "07" do; the
            // later entry is then read over the earlier one.
            const std::optional<Key> key = ParseKey(entry.key);
            if (key)
                m_item.Read(&map[*key], entry.value, context);
            else
                context.Fault(entry.value, "unknown key '" + entry.key + "'");
        }
    }
    DataNode Write(const void* value) const override
    {
        // Begun as a map on purpose, so that an empty map is written as an empty map and not as
        // none.
        DataNode data{DataNode::Map()};
        for (const auto& [key, item] : *static_cast<const Map*>(value))
            data.Set(KeyText(key), m_item.Write(&item));
        return data;
    }
    void Copy(void* to, const void* from) const override
    {
        Map& copy = *static_cast<Map*>(to);
        copy.Clear();
        for (const auto& [key, item] : *static_cast<const Map*>(from))
            m_item.Copy(&copy[key], &item);
    }
    bool HoldsRecords() const override { return m_item.HoldsRecords(); }
    void BeforeSave(void* value) const override
    {
        for (auto& [key, item] : *static_cast<Map*>(value))
            m_item.BeforeSave(&item);
    }

private:
    static std::optional<Key> ParseKey(const std::string& text)
    {
        if constexpr (std::is_same_v<Key, std::string>)
            return text;
        else if constexpr (std::is_enum_v<Key>)
            return base::EnumFromName<Key>(text);
        else
        {
            Key number{};
            const auto parsed = std::from_chars(text.data(), text.data() + text.size(), number);
            // Success alone is not enough, since from_chars stops at the first character that does
            // not fit: "12x" gives 12 with the pointer left at the x, and is refused. So are an
            // empty text, a leading plus sign and a number outside the range of Key, such as "300"
            // for a uint8_t.
            const bool whole = parsed.ec == std::errc() && parsed.ptr == text.data() + text.size();
            return whole ? std::optional(number) : std::nullopt;
        }
    }
    // The reverse of ParseKey. Both have to treat the same kinds of key alike, or written maps
    // could not be read again.
    static std::string KeyText(const Key& key)
    {
        if constexpr (std::is_same_v<Key, std::string>)
            return key;
        else if constexpr (std::is_enum_v<Key>)
            return base::EnumToText(key);
        else
            return std::to_string(key);
    }

    const ValueType& m_item = ValueTypeOf<T>();
};

/// The type that a map of content names under "type"; none, and a fault, when it does not derive from `base`.
const Type* ReadNamedType(const DataNode& data, const Type& base, ReadContext& context);

/// A record of its own, held by a unique_ptr or shared_ptr; of any derived type, which content names under "type".
template <typename Pointer>
class PointerValue final : public ValueType
{
    using T = std::remove_const_t<typename Pointer::element_type>;

public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        Pointer& pointer = *static_cast<Pointer*>(value);
        if (data.IsNone())
            return pointer.reset();
        // Only a self-described T can have instances of a derived type, so only then is the name
        // in the content asked for. Without a usable type the method returns and the pointer keeps
        // its record.
        const Type* type = SelfDescribed<T> ? ReadNamedType(data, T::StaticType(), context) : &T::StaticType();
        if (!type)
            return;
        // A record of the right type is kept and its fields are read over; with a shared_ptr, the
        // other owners see the change. A record of any other type is replaced by a new one.
        if (!pointer || &TypeOf(*pointer) != type)
            pointer = Pointer(static_cast<T*>(type->Create()));
        type->ReadFields(const_cast<T*>(pointer.get()), data, context, {"type"});
    }
    DataNode Write(const void* value) const override
    {
        const Pointer& pointer = *static_cast<const Pointer*>(value);
        if (!pointer)
            return {};
        DataNode data;
        // The name is that of the instance's own type, not of T. Read needs it to create the same
        // derived type again.
        if (SelfDescribed<T>)
            data.Set("type", TypeOf(*pointer).Name());
        TypeOf(*pointer).WriteFields(pointer.get(), data);
        return data;
    }
    void Copy(void* to, const void* from) const override
    {
        const Pointer& original = *static_cast<const Pointer*>(from);
        // Builds a record of the original's own type, so the copy shares nothing with it at this
        // level, even for a shared_ptr. The new record has an owner before its values are copied,
        // and the target gives up its old record only once the copy is complete.
        Pointer copy;
        if (original)
        {
            const Type& type = TypeOf(*original);
            T* record = static_cast<T*>(type.Create());
            copy = Pointer(record);
            type.CopyValues(record, original.get());
        }
        *static_cast<Pointer*>(to) = std::move(copy);
    }
    bool HoldsRecords() const override { return true; }
    void BeforeSave(void* value) const override
    {
        if (const Pointer& pointer = *static_cast<Pointer*>(value))
            TypeOf(*pointer).BeforeSave(const_cast<T*>(pointer.get()));
    }

private:
    // A T without GetType() is taken to be exactly T; what a class derived from it adds would go
    // unnoticed.
    static const Type& TypeOf(const T& record)
    {
        if constexpr (SelfDescribed<T>)
            return record.GetType();
        else
            return T::StaticType();
    }
};

template <typename T>
struct ValueTypeMaker
{
    // Reached by types that match none of the specialisations below, so an unsupported type stops
    // the build with this message.
    static_assert(Described<T>, "content cannot hold this: an enumeration needs ENUM_NAMES, a record ENGINE_RECORD");
    static RecordValue Make() { return RecordValue(T::StaticType()); }
};
template <base::NamedEnum T>
struct ValueTypeMaker<T>
{
    // The result has to be the enumeration itself. A plain enum without an operator of its own
    // also accepts |, but yields an integer, and therefore does not count as joinable.
    static constexpr bool CanJoin = requires(T value) {
        { value | value } -> std::same_as<T>;
    };
    static EnumValue Make() { return EnumValue(base::EnumNames<T>, sizeof(T), CanJoin); }
};
template <typename T>
struct ValueTypeMaker<Ref<T>>
{
    static auto Make()
    {
        // The two branches return different types, which works with `auto` only because `if
        // constexpr` drops the branch not taken. T has to be a complete type at this point, or its
        // base classes could not be checked.
        if constexpr (std::derived_from<T, Object>)
            return ReferenceValue(T::StaticType());
        else
            return InterfaceReferenceValue<T>();
    }
};
template <typename T, typename Allocator>
struct ValueTypeMaker<std::vector<T, Allocator>>
{
    static VectorValue<T, Allocator> Make() { return {}; }
};
template <typename T, size_t Count>
struct ValueTypeMaker<std::array<T, Count>>
{
    static ArrayValue<T, Count> Make() { return {}; }
};
template <typename T>
struct ValueTypeMaker<std::optional<T>>
{
    static OptionalValue<T> Make() { return {}; }
};
template <typename Key, typename T, typename Hash>
struct ValueTypeMaker<base::OrderedMap<Key, T, Hash>>
{
    static MapValue<Key, T, Hash> Make() { return {}; }
};
// Matches a unique_ptr with the default deleter only; one with a deleter of its own ends at the
// static_assert.
template <typename T>
struct ValueTypeMaker<std::unique_ptr<T>>
{
    static PointerValue<std::unique_ptr<T>> Make() { return {}; }
};
template <typename T>
struct ValueTypeMaker<std::shared_ptr<T>>
{
    static PointerValue<std::shared_ptr<T>> Make() { return {}; }
};

template <typename T>
const ValueType& ValueTypeOf()
{
    // Made at the first call and kept until the program ends, so references to it may be stored.
    // The variable has the concrete converter type; the caller sees its ValueType base. Making a
    // list of lists first makes the converters of the inner types through nested calls.
    static const auto valueType = ValueTypeMaker<T>::Make();
    return valueType;
}

} // namespace engine
