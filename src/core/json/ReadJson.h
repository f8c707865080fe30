#pragma once

#include "core/json/JsonValue.h"

#include <string_view>

namespace Brenzo::Core
{

/// JSON that somebody else wrote, or that may be damaged: nothing for what is none. Half a character, with which no
/// text could be written again, becomes U+FFFD.
JsonValue ReadJson(std::string_view text);

} // namespace Brenzo::Core
