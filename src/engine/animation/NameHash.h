#pragma once

#include "base/Text.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine
{

/// A name as animators look it up: given as text, or as its base::HashText, which callers in a hurry keep.
struct NameHash
{
    constexpr NameHash(uint32_t hash) : value(hash) {}
    constexpr NameHash(std::string_view name) : value(base::HashText(name)) {}
    constexpr NameHash(const char* name) : NameHash(std::string_view(name)) {}
    NameHash(const std::string& name) : NameHash(std::string_view(name)) {}
    constexpr bool operator==(const NameHash&) const = default;

    uint32_t value;
};

} // namespace engine
