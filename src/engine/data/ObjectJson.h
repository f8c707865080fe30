#pragma once

#include "engine/data/Json.h"
#include "engine/types/Type.h"

namespace engine
{

// Objects, data assets and records as JSON by the names of their fields.

std::string ObjectToJson(const Type& type, const void* object, JsonLayout layout);
void OverwriteObjectFromJson(std::string_view json, const Type& type, void* object);

template <typename T>
const Type& TypeOf(const T& object)
{
    if constexpr (requires { object.GetType(); })
        return object.GetType();
    else
        return T::StaticType();
}

template <typename T>
std::string ToJson(const T& object, JsonLayout layout = JsonLayout::Compact)
{
    return ObjectToJson(TypeOf(object), &object, layout);
}

/// Fields that the text lacks keep their value. Text that is no JSON is a FormatError and changes nothing; a key or
/// value that does not fit is passed over with a warning.
template <typename T>
void OverwriteFromJson(std::string_view json, T& object)
{
    OverwriteObjectFromJson(json, TypeOf(object), &object);
}

template <typename T>
T FromJson(std::string_view json)
{
    T object;
    OverwriteFromJson(json, object);
    return object;
}

} // namespace engine
