#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace base
{

std::string ToBase64(std::span<const uint8_t> bytes);
/// What is no Base64 is a FormatError.
std::vector<uint8_t> FromBase64(std::string_view text);

} // namespace base
