#pragma once

#include "engine/types/Type.h"

#include <string_view>
#include <utility>

/// Gives a described field its value, as content would. The value has exactly the field's type.
template <typename Target, typename Value>
void SetField(Target& target, std::string_view name, Value value)
{
    *static_cast<Value*>(target.GetType().FindField(name)->In(&target)) = std::move(value);
}
