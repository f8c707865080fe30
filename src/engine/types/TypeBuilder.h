/*
 * Turns pointers to members into what describes T at run time: a name with a value type and byte
 * offset, or a name with a callable. Field and Method return the builder, so calls can be chained.
 * FieldAt adds up the offsets along a path, so a nested member is registered like a direct one.
 */
#pragma once

#include "engine/types/Argument.h"
#include "engine/types/Type.h"
#include "engine/types/ValueType.h"
#include "engine/types/ValueTypes.h"

#include <concepts>
#include <string_view>
#include <utility>

namespace engine
{

/// Where a member lies inside T: the same for every instance, as no virtual bases are used.
template <typename T, typename Class, typename Value>
size_t OffsetOf(Value Class::* member)
{
    static_assert(std::derived_from<T, Class>);
    // Raw storage stands in for an instance, so no constructor of T runs and T needs no default
    // one.
    alignas(T) static char storage[sizeof(T)];
    const T* sample = reinterpret_cast<const T*>(storage);
    return static_cast<size_t>(reinterpret_cast<const char*>(&(sample->*member)) - storage);
}

/// The end of a path of members, each inside the one before.
template <typename T, typename Class, typename Value, typename... Rest>
std::pair<size_t, const ValueType*> FieldAt(Value Class::* member, Rest... rest)
{
    if constexpr (sizeof...(Rest) == 0)
        return {OffsetOf<T>(member), &ValueTypeOf<Value>()};
    else
    {
        // This offset counts from the start of Value: a record at 16 with the member at 4 inside
        // it gives 20.
        const auto [offset, valueType] = FieldAt<Value>(rest...);
        return {OffsetOf<T>(member) + offset, valueType};
    }
}

template <typename T>
template <typename Class, typename Value>
TypeBuilder<T>& TypeBuilder<T>::Field(std::string_view name, Value Class::* member)
{
    AddField(name, ValueTypeOf<Value>(), OffsetOf<T>(member));
    return *this;
}

template <typename T>
template <typename Class, typename Record, typename... Path>
    requires(sizeof...(Path) > 0)
TypeBuilder<T>& TypeBuilder<T>::Field(std::string_view name, Record Class::* record, Path... path)
{
    const auto [offset, valueType] = FieldAt<Record>(path...);
    AddField(name, *valueType, OffsetOf<T>(record) + offset);
    return *this;
}

template <typename T>
template <typename Class, typename Result>
TypeBuilder<T>& TypeBuilder<T>::Method(std::string_view name, Result (Class::*method)())
{
    AddMethod(name, ArgumentKind::None,
              [method](void* object, const Argument&) { (static_cast<T*>(object)->*method)(); });
    return *this;
}

template <typename T>
template <typename Class, typename Result, typename Parameter>
TypeBuilder<T>& TypeBuilder<T>::Method(std::string_view name, Result (Class::*method)(Parameter))
{
    using Plain = std::remove_cvref_t<Parameter>;
    // A parameter const std::string& is handled as std::string. The method's result is dropped,
    // and object has to point to a T, as the cast checks nothing.
    AddMethod(name, ArgumentKindOf<Plain>, [method](void* object, const Argument& argument) {
        (static_cast<T*>(object)->*method)(argument.As<Plain>());
    });
    return *this;
}

} // namespace engine
