#pragma once

#include "engine/data/ObjectJson.h"

#include <gmock/gmock.h>

#include <memory>
#include <string_view>

/// A definition as it comes out of content with these fields.
template <typename T>
std::unique_ptr<T> Make(std::string_view json)
{
    auto definition = std::make_unique<T>();
    engine::OverwriteFromJson(json, *definition);
    if constexpr (requires { definition->OnCreate(); })
        definition->OnCreate();
    return definition;
}
