#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace base
{

/// Two digits for each byte, in small letters.
std::string ToHex(std::span<const uint8_t> bytes);

} // namespace base
