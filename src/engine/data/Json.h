#pragma once

#include "engine/data/DataNode.h"

#include <string>
#include <string_view>

namespace engine
{

/// Nesting beyond this is refused, in texts and in packed data.
inline constexpr int DeepestData = 200;

/// Reads JSON; comments are fine. `file` is what messages call the text. Anything else, or a key twice in one map, is a
/// FormatError with its place.
DataNode ParseJson(std::string_view text, std::string_view file);

enum class JsonLayout
{
    Compact,
    Indented,
};
std::string ToJson(const DataNode& data, JsonLayout layout = JsonLayout::Compact);

} // namespace engine
