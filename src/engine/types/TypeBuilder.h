#pragma once

#include "engine/types/Argument.h"
#include "engine/types/Type.h"
#include "engine/types/ValueType.h"
#include "engine/types/ValueTypes.h"

#include <concepts>
#include <string>
#include <utility>

namespace engine
{

template <typename T>
template <typename Class, typename Value>
TypeBuilder<T>& TypeBuilder<T>::Field(std::string name, Value Class::* member)
{
    static_assert(std::derived_from<T, Class>);
    // The offset inside T is the same for every instance; no virtual bases are used.
    alignas(T) static char storage[sizeof(T)];
    const T* sample = reinterpret_cast<const T*>(storage);
    const size_t offset = reinterpret_cast<const char*>(&(sample->*member)) - storage;
    m_type.m_fields.push_back({std::move(name), &ValueTypeOf<Value>(), offset});
    return *this;
}

template <typename T>
template <typename Class, typename Result>
TypeBuilder<T>& TypeBuilder<T>::Method(std::string name, Result (Class::*method)())
{
    m_type.m_methods.push_back({std::move(name), ArgumentKind::None,
                                [method](void* object, const Argument&) { (static_cast<T*>(object)->*method)(); }});
    return *this;
}

template <typename T>
template <typename Class, typename Result, typename Parameter>
TypeBuilder<T>& TypeBuilder<T>::Method(std::string name, Result (Class::*method)(Parameter))
{
    using Plain = std::remove_cvref_t<Parameter>;
    m_type.m_methods.push_back(
        {std::move(name), ArgumentKindOf<Plain>, [method](void* object, const Argument& argument) {
             (static_cast<T*>(object)->*method)(argument.As<Plain>());
         }});
    return *this;
}

} // namespace engine
